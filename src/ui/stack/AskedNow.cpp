/*
 * Builds every interruption on one step, taking the keyboard focus away. ToAct then closes the
 * pages that yield, and ToTalk does both only if nothing has the focus.
 */
#include "ui/stack/AskedNow.h"

#include "engine/input/Focus.h"
#include "engine/input/Pointers.h"
#include "ui/widgets/BackKey.h"

void AskedNow::InDialog() { engine::Focus::Set({}); }
void AskedNow::InDialog(const Node& dialog) {
    InDialog();
    engine::Pointers::Forget(dialog);
}

void AskedNow::ToAct() {
    InDialog();
    BackKey::CloseWhatYields();
}

void AskedNow::ToTalk() {
    if (!engine::Focus::Current())
        ToAct();
}
