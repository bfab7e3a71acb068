/**
 * Names the wizard's steps and their positions; both lists must keep the same order.
 */
export const STEPS = ['选择主体', '选择模板', '填写参数', '预览合同', '生成链接'] as const
export const [SIGNER, TEMPLATE, TERMS, PREVIEW, LINK] = [0, 1, 2, 3, 4] as const
