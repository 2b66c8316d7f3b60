// Written by scripts/component-types.mjs
export {}

/**
 * Because of the empty export above, this block extends the types of the real vue package. In a
 * file without any import or export, the same block would declare a module of its own named vue
 * and hide the package's types.
 */
declare module 'vue' {
  // Vue's template type checking looks up a tag in this interface when the component that uses it
  // has no import for it. The entries exist for the type checker alone: none of them registers a
  // component at run time, so the build or the app has to do that separately.
  export interface GlobalComponents {
    /**
     * An entry takes the type of the default export of its .vue file, so props and events are
     * checked against the component itself. When a component moves or is renamed, its path here
     * has to follow, or the entry no longer resolves.
     */
    AgreementRow: typeof import('./src/components/agreement-row/agreement-row.vue')['default']
    BottomSheet: typeof import('./src/components/bottom-sheet/bottom-sheet.vue')['default']
    CallingCodeButton: typeof import('./src/components/calling-code-button/calling-code-button.vue')['default']
    CartControl: typeof import('./src/components/cart-control/cart-control.vue')['default']
    FormField: typeof import('./src/components/form-field/form-field.vue')['default']
    InviteCodePopup: typeof import('./src/components/invite-code-popup/invite-code-popup.vue')['default']
    KaveroCanvas: typeof import('./src/components/kavero-canvas/kavero-canvas.vue')['default']
    KaveroEmpty: typeof import('./src/components/kavero-empty/kavero-empty.vue')['default']
    KaveroGoodsCard: typeof import('./src/components/kavero-goods-card/kavero-goods-card.vue')['default']
    KaveroImage: typeof import('./src/components/kavero-image/kavero-image.vue')['default']
    KaveroMiniCard: typeof import('./src/components/kavero-mini-card/kavero-mini-card.vue')['default']
    KaveroNavbar: typeof import('./src/components/kavero-navbar/kavero-navbar.vue')['default']
    KaveroProgressBar: typeof import('./src/components/kavero-progress-bar/kavero-progress-bar.vue')['default']
    KaveroSku: typeof import('./src/components/kavero-sku/kavero-sku.vue')['default']
    KvComment: typeof import('./src/components/kv-comment/kv-comment.vue')['default']
    KvFilter: typeof import('./src/components/kv-filter/kv-filter.vue')['default']
    ListFooter: typeof import('./src/components/list-footer/list-footer.vue')['default']
    /**
     * This one shares the long-list folder with LongList, so a folder name alone doesn't tell
     * which component is meant.
     */
    LongListBlock: typeof import('./src/components/long-list/long-list-block.vue')['default']
    LongList: typeof import('./src/components/long-list/long-list.vue')['default']
    PayKeyboard: typeof import('./src/components/pay-keyboard/pay-keyboard.vue')['default']
    PendingPage: typeof import('./src/components/pending-page/pending-page.vue')['default']
    PictureUploader: typeof import('./src/components/picture-uploader/picture-uploader.vue')['default']
    QuantityBox: typeof import('./src/components/quantity-box/quantity-box.vue')['default']
    SearchBox: typeof import('./src/components/search-box/search-box.vue')['default']
    SelectAddress: typeof import('./src/components/select-address/select-address.vue')['default']
    ServerHtml: typeof import('./src/components/server-html/server-html.vue')['default']
    SmsCodeButton: typeof import('./src/components/sms-code-button/sms-code-button.vue')['default']
    StartAdvert: typeof import('./src/components/start-advert/start-advert.vue')['default']
    TabBar: typeof import('./src/components/tab-bar/tab-bar.vue')['default']
    USwiper: typeof import('./src/components/u-swiper/u-swiper.vue')['default']
  }
}
