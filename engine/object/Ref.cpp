/*
 * Holds what Ref needs besides its templates: the error for a none, the thread check and the
 * storage of lives. An object and its Refs share one Life, in which the object itself counts as
 * one holder. The last holder to go gives the Life back, so a Ref can still read `over` after its
 * object is gone.
 */
#include "engine/object/Ref.h"

#include <boost/core/demangle.hpp>
#include <cstdio>
#include <cstdlib>
#include <vector>

namespace Engine {

NoneError::NoneError(const std::type_info& type)
    : std::logic_error("there is no " + boost::core::demangle(type.name()) + " here") {}

void RefBase::ThrowNone(const std::type_info& type) { throw NoneError(type); }

#ifndef KELVEX_RELEASE
constinit thread_local bool RefBase::isOnMainThread = false;
/// Only the main thread comes by here.
const bool RefBase::marked = RefBase::isOnMainThread = true;

void RefBase::EndOnWrongThread() {
    std::fputs("A Ref was copied or dropped on another thread than the main one.\n", stderr);
    std::abort();
}
#endif

namespace {
/// Every object has a life, all of one size: those given back serve again.
std::vector<void*>& SpareLives() {
    // Never destroyed, so that objects which end during the exit of the process can still give
    // their lives back.
    static auto& spare = *new std::vector<void*>;
    return spare;
}
}

void* Tracked::Life::operator new(std::size_t size) {
    auto& spare = SpareLives();
    if (spare.empty()) {
        // Blocks are not returned to the system. Filling the list from the back makes pop_back
        // hand out the lowest address first.
        auto* block = static_cast<std::byte*>(::operator new(1024 * size));
        for (int i = 1024; i-- > 0;) spare.push_back(block + i * size);
    }
    void* life = spare.back();
    spare.pop_back();
    return life;
}
void Tracked::Life::operator delete(void* life) {
    SpareLives().push_back(life);
}

Tracked::~Tracked() {
    // With two Refs left, holders goes from 3 to 2 and the Life stays for them to read.
    _life->over = true;
    if (--_life->holders == 0) delete _life;
}

}
