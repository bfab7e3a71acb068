import 'vue'

// What templates may say beside what a component or an element declares.

declare module 'vue' {
  interface ComponentCustomProps {
    role?: string
  }
}

declare module '@vue/runtime-dom' {
  interface HTMLAttributes {
    /** A field in there is about to be shown. */
    onUnfold?: (event: Event) => unknown
  }
}
