/** The pages of the in-store back office to which the others lead back. */
export const merchantHome = '/pages/user/food/mer-index'
export const goodsManagement = '/pages/user/food/merch-control'
export const dishPicker = '/pages/user/food/merch-control-two'
export const shopManagement = '/pages/user/shop/manage'
