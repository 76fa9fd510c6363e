/*
 * Runs OnInit before the events are registered and OnClear before they are dropped; two flags keep
 * a repeated registration, removal or Clear from running its hook again.
 */
#include "core/module/ManagerBase.h"

DESCRIBE(ManagerBase, Behaviour)

void ManagerBase::Init() {
    clear = false;
    OnInit();
    RegEvent();
}

void ManagerBase::Init(const Any& args) {
    clear = false;
    OnInit(args);
    RegEvent();
}

void ManagerBase::Clear() {
    if (clear)
        return;
    clear = true;
    OnClear();
    DisRegEvent();
}

void ManagerBase::RegEvent() {
    if (!reg)
        OnRegEvent();
    reg = true;
}

void ManagerBase::DisRegEvent() {
    if (reg)
        OnDisRegEvent();
    reg = false;
}
