// Libraries that are of no use to the game, each in its own way.
#if defined(ANSWERS_NULL)
extern "C" void* WeaponFactory(void*) {
    return nullptr;
}
#elif defined(NEEDS_WHAT_IS_MISSING)
extern "C" void* NobodyHasThis();
extern "C" void* WeaponFactory(void*) {
    return NobodyHasThis();
}
#else
extern "C" void* ToyFactory(void*) {
    return nullptr;
}
#endif
