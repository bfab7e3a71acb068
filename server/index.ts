/*
 * Puts the whole local service together as one Hono app. Importing it sets the process's time
 * zone, which happens after the imported modules have been evaluated. createService then builds
 * two services on one shared group, lets each area register its operations on one of them, and
 * mounts both beside the file store, the maps and the pages. A request is matched by the first
 * part of its path; what nothing answers ends in the notFound handler, which logs it once. An area
 * has an effect only if it stands in one of the two lists.
 */
import { Hono } from 'hono'
import { compress } from 'hono/compress'
import { accountArea } from './areas/account.ts'
import { applicationArea } from './areas/applications.ts'
import { behaviorArea } from './areas/behaviors.ts'
import { boardRankingArea } from './areas/boardRankings.ts'
import { boardArea } from './areas/boards.ts'
import { createBucket, fileArea } from './areas/bucket.ts'
import { cameraLiveArea } from './areas/cameraLive.ts'
import { createCameraPage } from './areas/cameraPage.ts'
import { callArea } from './areas/calls.ts'
import { workReportArea } from './areas/workReports.ts'
import { outboundArea } from './areas/outbound.ts'
import { canvassingArea } from './areas/canvassing.ts'
import { doorArea } from './areas/doors.ts'
import { estateBoardArea } from './areas/estateBoards.ts'
import { estateArea } from './areas/estates.ts'
import { cameraProblemArea } from './areas/cameraProblems.ts'
import { cameraViewArea } from './areas/cameraViews.ts'
import { cardArea } from './areas/cards.ts'
import { clockInArea } from './areas/clockIn.ts'
import { companyArea } from './areas/company.ts'
import { contentArea, openContentArea } from './areas/content.ts'
import { createConsoleHost } from './areas/consoleHost.ts'
import { constructionBudgetArea } from './areas/constructionBudgets.ts'
import { contractSigningArea } from './areas/contractSigning.ts'
import { costControlArea } from './areas/costControl.ts'
import { customerFormArea } from './areas/customerForm.ts'
import { customerArea } from './areas/customers.ts'
import { customerOperationArea } from './areas/customerOperations.ts'
import { cuttingTemplateArea } from './areas/cuttingTemplates.ts'
import { decorationArea } from './areas/decoration.ts'
import { demandArea } from './areas/demands.ts'
import { dictionaryArea } from './areas/dictionary.ts'
import { dossierArea } from './areas/dossier.ts'
import { electronicContractArea } from './areas/electronicContracts.ts'
import { enterpriseArea, mallArea } from './areas/enterprise.ts'
import { extraWorkArea } from './areas/extraWorks.ts'
import { favouriteArea } from './areas/favourites.ts'
import { floorPlanArea } from './areas/floorPlans.ts'
import { followupArea } from './areas/followups.ts'
import { gatewayArea } from './areas/gateway.ts'
import { introductionArea } from './areas/introductions.ts'
import { labelArea } from './areas/labels.ts'
import { leadArea } from './areas/leads.ts'
import { createMaps } from './areas/maps.ts'
import { materialArea } from './areas/materials.ts'
import { materialSelectionArea } from './areas/materialSelection.ts'
import { messageArea } from './areas/messages.ts'
import { miniProgramArea, programPageArea } from './areas/miniProgram.ts'
import { offlineReportArea } from './areas/offlineReports.ts'
import { operationArea } from './areas/operations.ts'
import { peopleArea } from './areas/people.ts'
import { createPreview } from './areas/preview.ts'
import { pickingCartArea } from './areas/pickingCart.ts'
import { planArea } from './areas/plan.ts'
import { productionOrderArea } from './areas/productionOrders.ts'
import { projectArea } from './areas/projects.ts'
import { quotationArea } from './areas/quotations.ts'
import { quotaArea } from './areas/quotas.ts'
import { reminderArea } from './areas/reminders.ts'
import { regionCaseArea } from './areas/regionCases.ts'
import { regionArea } from './areas/regions.ts'
import { releaseArea } from './areas/release.ts'
import { roomQuotationArea } from './areas/roomQuotation.ts'
import { schemeLineArea } from './areas/schemeLines.ts'
import { searchRecordArea } from './areas/searchRecords.ts'
import { sessionArea } from './areas/session.ts'
import { settingsArea } from './areas/settings.ts'
import { settlementArea } from './areas/settlements.ts'
import { signatureArea } from './areas/signatures.ts'
import { signingServiceArea } from './areas/signingService.ts'
import { siteCameraArea } from './areas/siteCameras.ts'
import { siteMapArea } from './areas/siteMap.ts'
import { siteArea } from './areas/sites.ts'
import { smsCodeArea } from './areas/smsCodes.ts'
import { popupArea } from './areas/popups.ts'
import { topicRecordingArea } from './areas/topicRecordings.ts'
import { timeMachineArea } from './areas/timeMachine.ts'
import { versionArea } from './areas/versions.ts'
import { wechatArea } from './areas/wechat.ts'
import { workbenchArea } from './areas/workbench.ts'
import { workflowArea } from './areas/workflow.ts'
import { attachmentArea } from './attachments.ts'
import { Group } from './database.ts'
import { DOCUMENT_AREAS } from './documents/index.ts'
import { Service } from './service.ts'

// The company lives by this clock, wherever its machine stands.
process.env.TZ = 'Asia/Shanghai'

/** Operations of the companies' own service and of the group's gateway, an area each. */
const REST_AREAS = [
  ...[
    sessionArea,
    smsCodeArea,
    accountArea,
    enterpriseArea,
    wechatArea,
    cardArea,
    messageArea,
    reminderArea,
    versionArea,
  ],
  ...[companyArea, settingsArea, dictionaryArea, regionArea, peopleArea],
  ...[
    workbenchArea,
    workflowArea,
    applicationArea,
    customerArea,
    customerFormArea,
    customerOperationArea,
    leadArea,
    followupArea,
    callArea,
    dossierArea,
    quotationArea,
    roomQuotationArea,
    demandArea,
    extraWorkArea,
    schemeLineArea,
    quotaArea,
    labelArea,
  ],
  ...[
    boardArea,
    boardRankingArea,
    estateBoardArea,
    canvassingArea,
    outboundArea,
    topicRecordingArea,
    workReportArea,
    estateArea,
    doorArea,
  ],
  ...[
    projectArea,
    operationArea,
    siteArea,
    siteMapArea,
    introductionArea,
    productionOrderArea,
    siteCameraArea,
    cameraLiveArea,
    cameraProblemArea,
    cameraViewArea,
    offlineReportArea,
    timeMachineArea,
    planArea,
    clockInArea,
    signatureArea,
    materialArea,
    cuttingTemplateArea,
    pickingCartArea,
    materialSelectionArea,
  ],
  ...[costControlArea, constructionBudgetArea, settlementArea],
  ...[electronicContractArea, contractSigningArea],
  ...DOCUMENT_AREAS,
  ...[
    fileArea,
    attachmentArea,
    contentArea,
    regionCaseArea,
    floorPlanArea,
    popupArea,
    favouriteArea,
    behaviorArea,
    searchRecordArea,
    miniProgramArea,
  ],
]
/**
 * These areas are registered on the second service and so answer below /gateway, not /service. An
 * area in the wrong list would still register without complaint, but callers would get a 404 at
 * the path they expect.
 */
const GATEWAY_AREAS = [
  releaseArea,
  gatewayArea,
  signingServiceArea,
  mallArea,
  programPageArea,
  openContentArea,
  decorationArea,
]

/**
 * Passed on so that a caller can make a group itself, keep it, and hand it to a later
 * createService; without that, each call starts from a new group.
 */
export { Group }

/**
 * What a caller may set; log is the one entry that must be given.
 */
interface Settings {
  /** Told once about every operation that is asked for and missing. */
  log: (text: string) => void
  /**
   * Used just to make a new group. When group is passed as well, this key is ignored, because the
   * default that reads it is never evaluated.
   */
  messageKey?: string
  /** What an earlier one has remembered. */
  group?: Group
}

/** The companies' service, the gateway, the file store and the maps, all on this machine and in memory. */
export function createService({ log, messageKey = '', group = new Group(messageKey) }: Settings) {
  // Both services hold the same group, so what is changed through one is seen by the other. Giving
  // each its own would split the data in two.
  const rest = new Service(group)
  const gateway = new Service(group, 'oauth2-accesstoken')
  // The areas register before the services are mounted below. Hono copies the routes that an app
  // has at the moment of mounting, so a route added to it later would not be found.
  REST_AREAS.forEach((area) => area(rest))
  GATEWAY_AREAS.forEach((area) => area(gateway))

  // The outer app has no operations of its own; it joins the parts under their prefixes.
  const app = new Hono()
  // Hono runs middleware in the order of registration, so this has to come before the routes whose
  // answers it compresses.
  app.use(compress())
  // The prefix is taken off by the mounting: an area registers its path without /service, and
  // callers put it in front.
  app.route('/service', rest.app)
  app.route('/gateway', gateway.app)
  // The file store, the maps, the camera page and the console host take the group directly instead
  // of going through a Service; the preview needs none.
  app.route('/bucket', createBucket(group))
  app.route('/amap', createMaps(group))
  app.route('/preview', createPreview())
  app.route('/cameras', createCameraPage(group))
  app.route('/console', createConsoleHost(group))

  // Lives as long as this app, so another call of createService reports the same operation anew.
  const missing = new Set<string>()
  // Reached by whatever no mounted route has answered. It replies with an empty text and 404,
  // whether or not it logs.
  app.notFound(({ req, text }) => {
    // Method and path make up the key, without the query: GET /service/x?a=1 and GET
    // /service/x?a=2 are reported once, while a POST to the same path is reported separately.
    const operation = `${req.method} ${req.path}`
    // The set is asked before the operation is added to it; the other way round, nothing would
    // ever be logged.
    if (!missing.has(operation)) log(`The local service has no ${operation}`)
    missing.add(operation)
    return text('', 404)
  })
  // No port is opened here. The caller serves the app, or passes requests to it directly.
  return app
}
