// AvatarTool: gives a part of a model the shape and looks of another model's part.
#pragma once

class AvatarTool {
public:
    // The part of that name; nothing changes when `source` has none.
    static void ChangeAvatar(const Ref<Node>& target, const Ref<Node>& targetPart,
                             const std::string& partName, const Ref<Node>& source);
    static void ChangeAvatar(const Ref<Node>& target, const Ref<Node>& targetPart,
                             const Ref<Node>& sourcePart);
};
