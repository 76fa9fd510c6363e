// VipFuntion: how the names of VIPs look, wherever somebody's name stands.
//
//   if (VipFuntion::IsValid(person->vipEtime))
//       VipFuntion::ChangeName(person->vipLevel, name, plate);
//   VipFuntion::ChangeNewName(name, person->userName, person->vipLevel, person->vipEtime);
#pragma once

namespace engine {
class Label;
class Picture;
} // namespace engine

class VipFuntion {
public:
    static bool IsValid(int endTime); // of the VIP time, in server seconds; -1: it never ends
    static int LevelNow(int level, int endTime); // 0: none

    // What a server tells of the user in passing: a friend may have given it, or another phone paid. It may be silent, too.
    // `before`: the user's own when it was asked. What has changed since then is newer than the answer.
    struct Time {
        int level = 0, end = 0;
        bool operator==(const Time&) const = default;
    };
    static Time Own();
    static void Learn(const Time& told, int growth, const Time& before);

    // The plate behind the name, by level. It keeps its size: names lie inside theirs.
    static void ChangeName(int level, const Ref<engine::Label>& name,
                           const Ref<engine::Picture>& plate);
    // The name itself. Its letters move in the colour of the level as long as the VIP time lasts.
    static void ChangeNewName(const Ref<engine::Label>& text, const std::string& content, int level,
                              int endTime);
    // What they say, and the bubble around it, as long as the VIP time lasts.
    static void ChangeChat(int endTime, int level, const Ref<engine::Label>& text,
                           const Ref<engine::Picture>& bubble);
};
