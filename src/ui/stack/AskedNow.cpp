#include "ui/stack/AskedNow.h"

#include "engine/input/Focus.h"
#include "ui/widgets/BackKey.h"

void AskedNow::InDialog() { engine::Focus::Set({}); }

void AskedNow::ToAct() {
    InDialog();
    BackKey::CloseWhatYields();
}

void AskedNow::ToTalk() {
    if (!engine::Focus::Current())
        ToAct();
}
