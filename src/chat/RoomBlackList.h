// RoomBlackList: the one notice with a single button. It stays until the user has pressed it.
#pragma once

#include "ui/widgets/AddGroupBase.h"

namespace engine {
class Label;
}

class RoomBlackList final : public AnimatorEditor::AddGroupBase {
    DESCRIBED(RoomBlackList)

    // Translated.
    static void RoomBlackSet(const std::string& title, const std::string& description,
                             const std::string& buttonText, const Callback<>& action);
    // As the texts stand; the button keeps its own.
    static void RoomBlackSet(const std::string& title, const std::string& description,
                             const Callback<>& action);

    void OnSure();

private:
    Ref<engine::Label> title;
    Ref<engine::Label> description;
    Ref<engine::Label> sure;
    Callback<> SureAction;
};
