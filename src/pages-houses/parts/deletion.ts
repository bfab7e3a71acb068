/** What goes with an estate or a building. */
export const DOORS_GO = '住户、业主信息和已创建的扫楼记录将一并删除，删除后不可恢复。'
