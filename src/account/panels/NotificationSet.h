// NotificationSet: the banner that slides in above everything else:
//
//   NotificationSet::NotificationUp("今日签到", "别忘了领取奖励");
#pragma once

#include "core/util/NodeOf.h"

namespace engine {
class ClipPlayer;
class Label;
} // namespace engine

class NotificationSet final : public Behaviour {
    DESCRIBED(NotificationSet)

    // Translated. Another banner takes the place of the one that shows.
    static void NotificationUp(const std::string& title, const std::string& description,
                               const NodeOf& parent = {});

private:
    Ref<engine::Label> title_text, description_text;
    Ref<engine::ClipPlayer> thisAnimator;
};
