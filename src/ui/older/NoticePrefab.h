// NoticePrefab: tells the user something that stays until he has read it.
#pragma once

#include "ui/widgets/AddGroupBase.h"

namespace engine {
class Label;
}

class NoticePrefab final : public AnimatorEditor::AddGroupBase {
    DESCRIBED(NoticePrefab)

    // Only the description shows, untranslated. None when the template is missing.
    static Ref<NoticePrefab> RoomBlackSet(const std::string& _title,
                                          const std::string& description);
    static Ref<NoticePrefab> RoomBlackSet(const std::string& _title, const std::string& description,
                                          const std::string& /*btnName*/) {
        return RoomBlackSet(_title, description);
    }

    void OnRead() { Group_Hide(); }

private:
    Ref<engine::Label> description;
};
