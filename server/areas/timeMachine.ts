/*
 * Serves the pictures and videos of a site: the pictures page by page or grouped by building
 * stage, the videos as absolute links.
 */
import { projects } from '../data/customers.ts'
import { stages } from '../data/stages.ts'
import { timeMachinePictures, timeMachineVideos } from '../data/timeMachine.ts'
import { pageOf, type Service } from '../service.ts'

/** What the cameras of a site have seen over time. */
export function timeMachineArea(rest: Service) {
  rest.post<{ projectId: string; pageNo: number; pageSize: number }>('/device/timeMachine/page', ({ input, db }) =>
    pageOf(timeMachinePictures(db, input.projectId), input),
  )

  rest.post<{ id: string }>('/device/timeMachine/project', ({ input: { id }, db }) => {
    // Works on a reversed copy, so the order that the paged route relies on stays as it is.
    const pictures = timeMachinePictures(db, id).toReversed()
    const ofNode = (nodeType: string) => pictures.filter((picture) => picture.nodeType === nodeType)
    // Every stage gets a key, with an empty array if it has no pictures. The current stage is
    // undefined when no project has this id.
    return {
      projectTimeMachineMap: Object.fromEntries(stages.map(({ nodeType }) => [nodeType, ofNode(nodeType)])),
      currentNodeType: projects(db).find((site) => site.id === id)?.currentNodeType,
    }
  })

  // Links are built on the address of the request, so they lead to the host that the client has
  // called.
  rest.get<{ projectId: string }>('/device/camera/live/queryTimeMachineVideoByProjectId', ({ input, db, request }) =>
    timeMachineVideos(db, input.projectId).map(({ videoUrl, coverPath }) => ({
      videoUrl: new URL(`/bucket/${videoUrl}`, request.url).href,
      coverPath,
    })),
  )
}
