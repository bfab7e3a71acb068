/** Posts of a company's people, by the code that rules go by. */
export const positions = {
  SystemAdministrator: '系统管理员',
  Boss: '老板',
  GeneralManager: '总经理',
  DepartmentManager: '部门经理',
  StoreManager: '店长',
  ShoppingGuide: '导购',
  Designer: '设计师',
  EngineeringDepartmentDirector: '工程部总监',
  EngineeringDepartmentManager: '工程部经理',
  RetailEngineeringDepartmentManager: '零售工程部经理',
  CooperateEngineeringDepartmentManager: '合作工程部经理',
  EngineeringDepartmentSupervisor: '工程部主管',
  ProjectManager: '项目经理',
  ProjectManagerOutside: '外部项目经理',
  EngineeringHousekeeper: '工程管家',
  Worker: '劳务工人',
  WorkerOutside: '外部劳务',
  CostControlOfficer: '成控专员',
  Purchaser: '采购专员',
  Finance: '财务',
  CustomerService: '客服专员',
}

/**
 * The codes alone, taken from the keys of the table, so a post added there widens this type by
 * itself, and a code that isn't listed there fails to compile wherever this type is asked for.
 */
export type PositionType = keyof typeof positions
