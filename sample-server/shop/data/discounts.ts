/** Taken off by itself from orders of at least `enough`, in yuan. Goods of a promotion have no share in it. */
export const discounts = [{ id: 1, title: '满减', enough: '99.00', amount: '10.00' }]
