// RoleCreateTags: what a new user likes: up to seven tags, one after the other as they fit.
#pragma once

namespace engine {
class Label;
class Toggle;
} // namespace engine

class RoleCreateTags final : public Behaviour {
    DESCRIBED(RoleCreateTags)

    void Show(); // with those that were chosen before

private:
    void GenerateTags();
    void UpdateInterestData();
    void UpdateTagsLayout();

    Ref<engine::Label> mTagsTitle;
    Ref<Node> mTagsContent;
    Ref<engine::Toggle> mTagsTgl; // what all are copied from
};
