/** A page of the app as the route table declares it. */
export interface RouteSettings {
  /** Below the app's root, without a leading slash; also where the page's file lies below `src`. */
  path: string
  /** Text of the navigation bar. */
  title: string
  /** The page draws its own bar. */
  ownBar?: boolean
  /** May be shown without a session. */
  noLogin?: boolean
  /** Drawn by the phone's native renderer where there is one. */
  native?: boolean
  /** Index in the tab bar. */
  tab?: number
  /** Colours of the navigation bar. */
  barColor?: string
  /**
   * Independent of barColor in the type and in the table. 'transparent-factory' sets 'white'
   * without giving a bar colour, while 'flow-details' gives '#52B695' and leaves this out, so
   * neither field may be inferred from the other. An entry that says nothing has undefined here,
   * not 'black'; whoever reads the field has to settle the default. The union is checked against
   * each row by the satisfies clause at the table's end, so a spelling such as 'White' stops the
   * build instead of reaching the bar.
   */
  barText?: 'black' | 'white'
  /** Lets the page below show through. */
  transparent?: boolean
  /**
   * Opt-in: a row that leaves it out yields undefined, which has to be read as no. The table sets
   * it for 'electronic-contract-list' and 'transparent-factory'. The second of these also has
   * ownBar, so the two settings can occur together and code that handles one must not assume the
   * other is absent.
   */
  pullDownRefresh?: boolean
  /** Takes the whole width of tablets; other pages keep that of a phone. */
  wide?: boolean
  /** How the page arrives; pages slide in unless told otherwise. */
  motion?: 'fade'
  /** Its address, which others may read, doesn't tell what it is opened with. */
  discreet?: true
}

/**
 * The one place where pages are declared: the name type, the route list and both lookup maps are
 * derived from it. Row order matters, because the first row becomes the entry page. Keys that look
 * like whole numbers, such as '404', would be listed before all others whatever their position,
 * and so would take that place. Keys are case-sensitive and near twins exist: 'choose-customer'
 * opens pages-common/choose-customer/index, chooseCustomer opens
 * pages-project/customer-info/chooseCustomer. Tab positions come from the tab field, not from row
 * order: workbench stands second here but has index 2, project stands fourth and has index 0.
 */
const table = {
  // pages
  prepare: { path: 'pages/prepare/prepare', title: '准备页', ownBar: true, noLogin: true },
  workbench: { path: 'pages/workbench/index', title: '工作台', ownBar: true, tab: 2 },
  home: { path: 'pages/home/Home', title: '', ownBar: true, noLogin: true, tab: 3 },
  project: { path: 'pages/project/ProjectB', title: '项目', ownBar: true, tab: 0 },
  statistics: { path: 'pages/statistics/index', title: '数据统计', ownBar: true, tab: 1 },
  mine: { path: 'pages/mine/B', title: '我的', ownBar: true, tab: 4 },
  'ios-privacy': { path: 'pages/ios-privacy/index', title: '', ownBar: true, noLogin: true, motion: 'fade' },
  fileDownload: { path: 'pages/fileDownload/index', title: '附件下载', barColor: '#11c787', barText: 'white' },
  // pages-common
  upgrade: { path: 'pages-common/upgrade/index', title: '', ownBar: true, noLogin: true, transparent: true, motion: 'fade' },
  h5: { path: 'pages-common/h5/index', title: '', wide: true },
  mp: { path: 'pages-common/mp/index', title: '打开小程序', noLogin: true },
  punchCard: { path: 'pages-common/h5/punchCard', title: '工地打卡' },
  publishPage: { path: 'pages-common/h5/publish', title: '发布页', noLogin: true },
  'user-select': { path: 'pages-common/user-select/index', title: '选择人员' },
  'choose-customer': { path: 'pages-common/choose-customer/index', title: '选择客户' },
  'user-search': { path: 'pages-common/user-select/search', title: '搜索人员' },
  'select-team-member': { path: 'pages-common/user-select/select-team-member', title: '选择团队人员' },
  'global-search': { path: 'pages-common/global-search/index', title: '全局搜索', ownBar: true, barColor: '#FFFFFF' },
  'dept-select': { path: 'pages-common/dept-select/index', title: '选择部门' },
  'choose-map': { path: 'pages-common/choose-map/index', title: '选择地址', noLogin: true },
  'mcs-attach-download': { path: 'pages-common/mcs-attach-download/index', title: '附件下载' },
  'write-signature': { path: 'pages-common/write-signature/index', title: '手写签名' },
  'no-network': { path: 'pages-common/no-network/index', title: '无网络链接', noLogin: true },
  'download-image-video': { path: 'pages-common/mcs-attach-download/download-image-video/index', title: '下载' },
  'from-message-list': { path: 'pages-common/from-message-list/index', title: '项目' },
  // pages-mine
  protocol: { path: 'pages-mine/login/Protocol', title: '协议条款', noLogin: true },
  login: { path: 'pages-mine/login/Login', title: '登录', ownBar: true, noLogin: true },
  'enterprise-settlement': { path: 'pages-mine/login/EnterpriseSettlement', title: '企业入驻', ownBar: true, noLogin: true },
  'no-account': { path: 'pages-mine/login/NoAccount', title: '没有账号', noLogin: true },
  'forget-password': { path: 'pages-mine/login/ForgetPassword', title: '忘记密码', noLogin: true },
  'about-us': { path: 'pages-mine/login/AboutUs', title: '关于我们', noLogin: true },
  'contact-us': { path: 'pages-mine/login/ContactUs', title: '联系我们', noLogin: true },
  'message-index': { path: 'pages-mine/message/index', title: '消息通知', noLogin: true },
  'switch-account': { path: 'pages-mine/switch-account', title: '选择账号' },
  'account-info': { path: 'pages-mine/account-info', title: '账号信息', ownBar: true },
  'edit-name': { path: 'pages-mine/edit-name', title: '修改姓名' },
  'edit-email': { path: 'pages-mine/edit-email', title: '修改邮箱' },
  'edit-address': { path: 'pages-mine/edit-address', title: '修改地址' },
  'edit-mobile': { path: 'pages-mine/edit-mobile', title: '修改手机号' },
  'edit-password': { path: 'pages-mine/edit-password', title: '修改密码' },
  'wechat-unbind': { path: 'pages-mine/wechat-unbind', title: '微信解绑' },
  'wechat-bind': { path: 'pages-mine/wechat-bind', title: '微信绑定' },
  'guide-index': { path: 'pages-mine/guide-card/index', title: '导购名片', ownBar: true },
  'shop-index': { path: 'pages-mine/shop/index', title: '附近门店' },
  'calling-card': { path: 'pages-mine/calling-card/index', title: '名片管理' },
  'collect-index': { path: 'pages-mine/collect/index', title: '我的收藏' },
  settingAndPrivacy: { path: 'pages-mine/settingAndPrivacy', title: '设置与隐私' },
  accountWriteOff: { path: 'pages-mine/accountWriteOff', title: '注销账号' },
  'update-log': { path: 'pages-mine/update-log', title: '更新日志' },
  'update-log-detail': { path: 'pages-mine/update-log-detail', title: '详情' },
  phoneInfo: { path: 'pages-mine/phone-info/index', title: '手机设备信息', noLogin: true },
  // pages-project
  'project-detail': { path: 'pages-project/project-detail/index', title: '工地详情', ownBar: true },
  'pic-verbal-share': { path: 'pages-project/project-detail/PicVerbal', title: '图片及话术分享' },
  'inspection-problem-follow': { path: 'pages-project/project-detail/InspectionProblemFollow', title: '跟进问题' },
  'find-problem': { path: 'pages-project/project-detail/FindProblem', title: '问题报告' },
  'site-broadcast': { path: 'pages-project/project-detail/SiteBroadCast', title: '工地直播', ownBar: true },
  'project-introduce-imgs': { path: 'pages-project/project-detail/ProjectIntroduceImgs', title: '工地介绍图' },
  'project-introduce-apply-list': { path: 'pages-project/project-detail/ProjectIntroduceApplyList', title: '进店扫码', ownBar: true },
  'customer-info-index': { path: 'pages-project/customer-info/index', title: '客户信息', barColor: '#11C787', barText: 'white' },
  'customer-info-add': { path: 'pages-project/customer-info/add', title: '新增客户' },
  revisionDesigner: { path: 'pages-project/customer-info/revisionDesigner', title: '修改设计师' },
  updateCustomerBelong: { path: 'pages-project/customer-info/updateCustomerBelong', title: '分配' },
  uploadContract: { path: 'pages-project/customer-info/uploadContract', title: '上传合同' },
  uploadQuotation: { path: 'pages-project/customer-info/uploadQuotation', title: '上传预算报价' },
  uploadImportantFile: { path: 'pages-project/customer-info/uploadImportantFile', title: '重要文件' },
  launchProject: { path: 'pages-project/customer-info/launchProject', title: '项目发起' },
  dispatchMeasure: { path: 'pages-project/customer-info/dispatchMeasure', title: '派尺' },
  chooseCustomer: { path: 'pages-project/customer-info/chooseCustomer', title: '选择客户' },
  chooseMember: { path: 'pages-project/customer-info/chooseMember', title: '选择建档导购' },
  searchMember: { path: 'pages-project/customer-info/searchMember', title: '选择建档导购' },
  'potential-info-index': { path: 'pages-project/potential/potential-info/index', title: '潜客信息', barColor: '#11C787', barText: 'white' },
  choosePotential: { path: 'pages-project/potential/choosePotential', title: '选择潜客' },
  uploadDrawings: { path: 'pages-project/drawings/uploadDrawings', title: '上传图纸资料' },
  paymentInfo: { path: 'pages-project/payment/index', title: '收款' },
  'request-funds': { path: 'pages-project/request-funds/index', title: '项目请款' },
  'project-completed': { path: 'pages-project/project-completed/index', title: '项目竣工' },
  followInfo: { path: 'pages-project/follow/index', title: '跟进' },
  followVoiceDetail: { path: 'pages-project/follow/voice-detail/index', title: '语音详情', discreet: true },
  'project-plan-edit': { path: 'pages-project/project-plan/edit', title: '编辑施工计划', ownBar: true },
  'project-plan-edit-personalized-construction': { path: 'pages-project/project-plan/personalizedConstruction', title: '调整施工个性化' },
  'project-plan': { path: 'pages-project/project-plan/index', title: '施工计划' },
  'work-site-broadcast': { path: 'pages-project/work-site/broadcast/index', title: '项目播报' },
  'work-site-acceptance': { path: 'pages-project/work-site/acceptance/index', title: '新增验收' },
  'work-site-inspection': { path: 'pages-project/work-site/inspection/index', title: '新增巡检' },
  'work-site-rectification': { path: 'pages-project/work-site/rectification/index', title: '新增整改通知单' },
  'work-site-penalty-ticket': { path: 'pages-project/work-site/penalty-ticket/index', title: '新增罚单' },
  'work-site-select-task-nodes': { path: 'pages-project/work-site/select-task-nodes/index', title: '选择任务节点' },
  'work-site-dispatch-work': { path: 'pages-project/work-site/dispatch-work/index', title: '派工' },
  'change-project-contract': { path: 'pages-project/customer-info/changeProjectContract', title: '项目变更单' },
  'work-site-postpone': { path: 'pages-project/work-site/postpone/index', title: '延期申请' },
  'work-site-suspend-resume': { path: 'pages-project/work-site/suspend-resume/index', title: '停工/复工' },
  'order-query-info': { path: 'pages-project/order-query/index', title: '订单详情' },
  'material-selection': { path: 'pages-project/material-selection/index', title: '业主选材' },
  'material-selection-file-upload': { path: 'pages-project/material-selection/materialSelectionFileUpload', title: '上传选材资料' },
  'material-info': { path: 'pages-project/material-selection/materialInfo', title: '材料详情' },
  'material-selection-addMaterial': { path: 'pages-project/material-selection/addMaterial', title: '添加材料', ownBar: true },
  'material-selection-selectionDetails': { path: 'pages-project/material-selection/selectionDetails', title: '清单详情' },
  'material-selection-listConfirm': { path: 'pages-project/material-selection/listConfirm', title: '选材清单确认' },
  'material-selection-ordering': { path: 'pages-project/material-selection/materialSelectionOrdering', title: '选材下单', ownBar: true },
  'material-selection-ordering-info': { path: 'pages-project/material-selection/materialSelectionOrderingInfo', title: '订单详情' },
  'material-selection-retreat': { path: 'pages-project/material-selection/materialRetreat', title: '退单' },
  'material-selection-retreat-info': { path: 'pages-project/material-selection/materialRetreatInfo', title: '退货详情' },
  'material-selection-return': { path: 'pages-project/material-selection/mainMaterialReturnOrder', title: '主材退单' },
  'work-site-blanking': { path: 'pages-project/work-site-blanking/index', title: '工地下料', ownBar: true },
  'work-site-copy': { path: 'pages-project/work-site-blanking/workSiteCopy', title: '选择工地' },
  'work-site-shopping-car': { path: 'pages-project/work-site-blanking/shoppingCar', title: '选料清单' },
  'work-site-select-supplier': { path: 'pages-project/work-site-blanking/selectSupplier', title: '选择供应商' },
  'work-site-confirm-receipt': { path: 'pages-project/work-site-blanking/confirmReceipt', title: '确认收货信息' },
  'work-site-material-bill': { path: 'pages-project/work-site-blanking/materialBill', title: '领料单详情' },
  'work-site-blanking-addBlanking': { path: 'pages-project/work-site-blanking/addBlanking', title: '添加辅料' },
  'send-purchase': { path: 'pages-project/work-site-blanking/sendPurchase', title: '发送供应商', ownBar: true },
  'copy-supplier-link': { path: 'pages-project/work-site-blanking/copySupplierLink', title: '转发供应商' },
  'retreat-material': { path: 'pages-project/work-site-blanking/retreatMaterial', title: '退料' },
  'retreat-material-detail': { path: 'pages-project/work-site-blanking/retreatMaterialDetail', title: '退料详情' },
  'worker-wages-settlement-list': { path: 'pages-project/project-settlement/workerWagesSettlement/index', title: '劳务工资结算' },
  'project-Manager-settlement-list': { path: 'pages-project/project-settlement/projectManagerSettlement/index', title: '项目经理结算' },
  'project-Manager-settlement-detail': { path: 'pages-project/project-settlement/projectManagerSettlement/projectManagerSettlementDetail', title: '项目经理结算明细', barColor: '#11C787', barText: 'white' },
  'space-quotation': { path: 'pages-project/space-quotation/index', title: '空间报价', wide: true },
  'assign-store': { path: 'pages-project/assign-store/index', title: '分配门店' },
  'assign-store-list': { path: 'pages-project/assign-store/selectList', title: '选择工地' },
  'operating-instructions-list': { path: 'pages-project/operating-instructions/index', title: '操作指引' },
  'operating-instructions-detail': { path: 'pages-project/operating-instructions/detail', title: '操作指引' },
  'precautions-list': { path: 'pages-project/precautions/index', title: '注意事项' },
  'precautions-edit': { path: 'pages-project/precautions/edit', title: '注意事项' },
  'customer-info-demand': { path: 'pages-project/customer-info/demand', title: '完善客户需求' },
  'customer-info-demandCustomerNeeds': { path: 'pages-project/customer-info/demandCustomerNeeds', title: '完善客户需求' },
  'material-sign': { path: 'pages-project/material-sign/index', title: '材料签收' },
  'material-sign-confirm': { path: 'pages-project/material-sign/sign-confirm', title: '签收确认' },
  'work-site-main-material-bill-detail': { path: 'pages-project/work-site-blanking/mainMaterialBillDetail', title: '主材单详情' },
  'final-account': { path: 'pages-project/project-detail/FinalAccount', title: '项目结算' },
  'final-account-record': { path: 'pages-project/project-detail/FinalAccountRecord', title: '明细' },
  'work-site-supplementary-order-detail': { path: 'pages-project/work-site-blanking/supplementaryOrderDetail', title: '主材补单' },
  'reqfund-plan-detail': { path: 'pages-project/reqfund-plan-detail/index', title: '查看明细' },
  'clock-in-record': { path: 'pages-project/clock-in-record/index', title: '打卡记录' },
  'construction-budget-info': { path: 'pages-project/construction-budget-info/index', title: '施工预算' },
  'electronic-contract': { path: 'pages-project/electronic-contract/index', title: '发起电子签约', discreet: true },
  'electronic-contract-detail': { path: 'pages-project/electronic-contract/contract-detail', title: '电子合同详情' },
  'electronic-contract-list': { path: 'pages-project/contract-list/index', title: '电子合同列表', pullDownRefresh: true },
  // pages-material
  'decoration-shooting': { path: 'pages-material/decoration-shooting/index', title: '装修实拍', barColor: '#f1f3f5' },
  'decoration-shooting-detail': { path: 'pages-material/decoration-shooting/detail', title: '', ownBar: true },
  'decoration-shooting-video': { path: 'pages-material/decoration-shooting/videoDetail', title: '', ownBar: true, native: true },
  'decoration-encyclopedia': { path: 'pages-material/decoration-encyclopedia/index', title: '装修百科', barColor: '#f1f3f5' },
  'decoration-encyclopedia-list': { path: 'pages-material/decoration-encyclopedia/list', title: '装修百科列表', barColor: '#f1f3f5' },
  'decoration-encyclopedia-detail': { path: 'pages-material/decoration-encyclopedia/detail', title: '装修百科详情', ownBar: true },
  'decoration-encyclopedia-video': { path: 'pages-material/decoration-encyclopedia/videoDetail', title: '', ownBar: true, native: true },
  'brand-strength': { path: 'pages-material/brand-strength/index', title: '品牌实力', barColor: '#f1f3f5' },
  'brand-strength-detail': { path: 'pages-material/brand-strength/detail', title: '品牌实力详情', ownBar: true },
  'brand-strength-video': { path: 'pages-material/brand-strength/videoDetail', title: '', ownBar: true, native: true },
  'material-detail': { path: 'pages-material/material/detail', title: '物料详情' },
  'material-store': { path: 'pages-material/material-store/index', title: '物料库' },
  'material-store-detail': { path: 'pages-material/material-store/detail', title: '物料详情' },
  // pages-case
  'decoration-inspiration': { path: 'pages-case/decoration-inspiration/index', title: '装修灵感', ownBar: true, barColor: '#FFFFFF' },
  'map-case': { path: 'pages-case/map-case/index', title: '同城案例', barColor: '#FFFFFF' },
  'case-detail': { path: 'pages-case/case-detail/index', title: '案例详情', ownBar: true, barColor: '#FFFFFF' },
  'house-case-list': { path: 'pages-case/house-case/index', title: '找户型', barColor: '#FFFFFF' },
  'house-case-details': { path: 'pages-case/house-case/details', title: '户型详情', barColor: '#FFFFFF' },
  // pages-project-pc
  'project-detail-pc': { path: 'pages-project-pc/project-detail/index', title: '', ownBar: true, wide: true },
  'customer-info-pc': { path: 'pages-project-pc/customer-info/index', title: '', ownBar: true, wide: true },
  'customer-list-pc': { path: 'pages-project-pc/customer-list/index', title: '', ownBar: true, wide: true },
  'project-plan-pc': { path: 'pages-project-pc/project-plan/index', title: '施工计划', barColor: '#0d1828', barText: 'white', wide: true },
  // pages-flow
  'flow-index': { path: 'pages-flow/index', title: '我的审批' },
  'flow-details': { path: 'pages-flow/details', title: '审核', ownBar: true, barColor: '#52B695' },
  'flow-check': { path: 'pages-flow/check', title: '审核' },
  'todo-index': { path: 'pages-flow/todo/index', title: '我的待办' },
  'return-detail': { path: 'pages-flow/returnDetail', title: '选择退回明细' },
  'approval-list': { path: 'pages-flow/approval-list/index', title: '审核列表' },
  'other-approval': { path: 'pages-flow/other-approval/index', title: '其他审核' },
  // pages-houses
  'houses-list': { path: 'pages-houses/index', title: '小区扫楼', ownBar: true },
  'building-list': { path: 'pages-houses/BuildingList', title: '楼栋列表' },
  'new-building-list': { path: 'pages-houses/NewBuildingList', title: '楼栋列表' },
  'floor-list': { path: 'pages-houses/FloorList', title: '楼层列表', ownBar: true },
  'add-room': { path: 'pages-houses/AddRoom', title: '新增住户' },
  'add-house': { path: 'pages-houses/AddHouse', title: '新增楼盘' },
  'add-building': { path: 'pages-houses/AddBuilding', title: '批量新增楼栋信息' },
  'add-door-record': { path: 'pages-houses/AddDoorRecord', title: '新增扫楼记录' },
  'door-record-detail': { path: 'pages-houses/DoorRecordDetail', title: '扫楼记录详情' },
  'customer-door-detail': { path: 'pages-houses/CustomerDoorDetail', title: '扫楼详情' },
  'company-rank': { path: 'pages-houses/CompanyRank', title: '装饰公司排名' },
  'salesman-rank': { path: 'pages-houses/SalesmanRank', title: '业务员排名' },
  'company-decorate-detail': { path: 'pages-houses/CompanyDecorateDetail', title: '公司装修详情' },
  'salesman-sweep-detail': { path: 'pages-houses/SalesmanSweepDetail', title: '业务员扫楼详情' },
  'business-analysis': { path: 'pages-houses/BusinessAnalysis', title: '业务分析' },
  // pages-video
  'video-detail': { path: 'pages-video/video/index', title: '', ownBar: true, native: true, wide: true },
  'image-detail': { path: 'pages-video/image/index', title: '', ownBar: true },
  camera: { path: 'pages-video/camera/index', title: '在线直播' },
  'camera-timeMachine': { path: 'pages-video/camera/timeMachine', title: '时光机' },
  'transparent-factory': { path: 'pages-video/transparent-factory/index', title: '视频号专区', ownBar: true, pullDownRefresh: true, barText: 'white' },
  // pages-outbound
  PersonnelCall: { path: 'pages-outbound/PersonnelCall', title: '通话记录' },
  // pages-tools
  'outbound-statistics': { path: 'pages-tools/outbound/statistics/index', title: '外呼统计' },
  'outbound-detail': { path: 'pages-tools/outbound/detail/index', title: '外呼明细记录' },
  'outbound-detail-record': { path: 'pages-tools/outbound/detail-record/index', title: '外呼明细记录' },
  'record-index': { path: 'pages-tools/record/index', title: '录音' },
  // pages-report
  'report-work-list': { path: 'pages-report/work/list', title: '工作汇报' },
  'report-work-detail': { path: 'pages-report/work/detail', title: '工作日报', ownBar: true },
  // pages-data-screen
  'data-screen': { path: 'pages-data-screen/index', title: '智慧工地大屏', ownBar: true, native: true, wide: true },
  'data-screen-project': { path: 'pages-data-screen/project', title: '项目列表', ownBar: true, wide: true },
} satisfies Record<string, RouteSettings>

/**
 * The union of the table's literal keys, so a new row extends it by itself, and renaming or
 * removing a row breaks the build wherever the old name is still used with this type. That works
 * because the table is checked with satisfies; annotating it as Record<string, RouteSettings>
 * would widen this type to string and let misspelt names through. It exists at compile time only:
 * a string that arrives while the app runs, say from a message or a stored value, is not checked
 * by casting it to this type.
 */
export type RouteName = keyof typeof table

/**
 * A table row together with the key it stood under, so that a route found by its path still tells
 * its name. Each one is a shallow copy made once when the module loads; changing it would leave
 * the table as it was. The list, both maps and entryRoute hold the same objects, however, so a
 * field changed through one of them shows up in all the others. The readonly on the list guards
 * only the array, not the fields of its elements, so treat these objects as fixed.
 */
export interface AppRoute extends RouteSettings {
  /**
   * Taken from the table's key, not from the path, and the two often differ: the page at
   * pages/project/ProjectB is named 'project', the one at pages/mine/B is named 'mine'. A page's
   * file can therefore move by changing its path alone, while code that refers to it by name stays
   * as it is. When the list is built the name is written after the spread settings, so it would
   * win over a field of the same name in a row. The cast there is needed because Object.entries
   * gives its keys as plain strings.
   */
  name: RouteName
}

/** Every page of the app, in the table's order; the first is the entry page. */
export const routes: readonly AppRoute[] = Object.entries(table).map(([name, settings]) => ({
  ...(settings as RouteSettings),
  name: name as RouteName,
}))

/**
 * Filled once, when the module loads, and so it has to stand below the list it reads; moved above
 * it, loading would fail with a reference error. Names are keys of one object and therefore
 * unique, so no route can push another out and the map has as many entries as the list. Being a
 * Map, it also answers undefined for words such as 'constructor', where a lookup in a plain object
 * would find an inherited member.
 */
const byName = new Map(routes.map((route) => [route.name, route]))
/**
 * Keys are the paths exactly as the table writes them, and the lookup strips one leading slash and
 * everything from the first question mark before it asks. '/pages/home/Home?from=3' becomes
 * 'pages/home/Home?from=3', then 'pages/home/Home', and finds home. A row written with a leading
 * slash would thus never be found by path. Case counts, and a part after '#' is not removed when
 * no question mark precedes it. Unlike names, paths are not kept unique by the language: if two
 * rows shared one, the later row would be returned here, while both could still be reached by
 * name.
 */
const byPath = new Map(routes.map((route) => [route.path, route]))

/**
 * The exclamation mark rests on the argument type: the map is built from the same keys that make
 * up RouteName, so a properly typed name always has an entry, and callers need no check for a
 * missing route. For a string forced into the type by a cast the promise fails: the result is
 * undefined at run time although the type says otherwise, and the error appears only where a field
 * is read. For input that may name no page, the lookup by path is different in that its type
 * admits undefined. The returned route is the shared object, not a copy.
 */
export const routeByName = (name: RouteName) => byName.get(name)!

/** Takes a path with or without its leading slash and query. */
export const routeByPath = (path: string) => byPath.get(path.replace(/^\//, '').split('?')[0]!)

/**
 * Chosen by position, not by name: at present this is prepare, at pages/prepare/prepare, which has
 * noLogin and so may be shown before anyone has signed in. Putting another row above it silently
 * changes where the app starts; a page placed there without noLogin would be an entry page that
 * needs a session. It is also distinct from the tabs, since prepare has no tab index and the tab
 * with index 0 is project. The exclamation mark holds as long as the table has at least one row;
 * with an empty table this would be undefined.
 */
export const entryRoute = routes[0]!
