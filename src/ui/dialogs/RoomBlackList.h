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
    // For somebody who may not enter for that long.
    static void RoomBlackSet(const std::string& description, long long seconds,
                             const Callback<>& action, const std::string& title);

    void OnSure();

private:
    Ref<engine::Label> title;
    Ref<engine::Label> description;
    Ref<engine::Label> sure;
    Callback<> SureAction;
};
