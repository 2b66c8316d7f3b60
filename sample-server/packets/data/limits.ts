/**
 * Upper and lower bounds for the amounts and counts of red packets and transfers.
 */
export const limits = {
  packet_one_max_money: 200,
  rand_packet_one_max_money: 200,
  rand_packet_one_max_count: 100,
  normal_packet_one_max_money: 200,
  normal_packet_one_max_count: 100,
  one_transfer_max_money: 1000,
  one_transfer_min_money: 1,
  transfer_decimal_count: 2,
}
