// DDTMessage: what people say, or a picture, over avatars and things that carry no name: where posts are shown
// in a hall, say. It stands in a page, from the template UI/Voice/DDTMessage.
//
//   bubbles->ShowFun(true, avatar, comment->content);
//   bubbles->ShowTextureFun(false, chair, comment->avatar);
//
// Not in use yet: ChangeScaleAndRo.
#pragma once

namespace engine {
class CanvasGroup;
}

class VoiceMessage;

class DDTMessage final : public Behaviour {
    DESCRIBED(DDTMessage)

    // Over the head of an avatar (`isHuman`) with its controller somewhere below `obj`, or over a thing: over its
    // child "DDT", if it has one.
    void ShowFun(bool isHuman, const Ref<Node>& obj, const std::string& message);
    void ShowTextureFun(bool isHuman, const Ref<Node>& obj, const std::string& url);

    // For something that stands in the world: smaller with the distance, and turned to the camera unless it is
    // the user's own.
    static void ChangeScaleAndRo(Vector3 place, const Ref<Node>& trans, bool isOwner,
                                 const Ref<engine::CanvasGroup>& canvasGroup);
    static float GetAngle(Vector3 from, Vector3 to);

protected:
    void LateFrame() override;

private:
    struct DDTMessageItem {
        Ref<Node> messageItem; // holds what was said there, the newest one below
        Ref<Node> folloewObj, head;
    };
    Ref<VoiceMessage> Add(bool isHuman,
                          const Ref<Node>& obj); // a new bubble; none without a place for it

    Ref<Node> messageListItem, messageItem; // the samples
    std::vector<DDTMessageItem> messageObj;
};
