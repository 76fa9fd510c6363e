// PostVideo: the form on which a saved show becomes a post: its cover, a few words, more pictures, and who may see it.
#pragma once

namespace engine {
class Button;
class Image;
class InputField;
class Picture;
class Texture;
class Toggle;
} // namespace engine
class ShowUpload;
class UIPostVideoControl;

class PostVideo final : public Behaviour {
    DESCRIBED(PostVideo)

    void ViewOnLoadFun(const Ref<UIPostVideoControl>& control, const std::string& cover);
    void ReleaseFun(); // posts it
    void CloseFun();
    void Ask(const Callback<>& leave); // asks first if something was written or added

protected:
    void Destroyed() override;

private:
    struct Slot { // one more picture
        Ref<engine::Picture> picture;
        std::string name; // the server's name for it; "" without a picture
        Ref<engine::Texture> texture;
        int chosen = 0; // counts choices: only the last one stays
    };
    void ScreenVideoShoot(int slot, const std::string& path);
    void Send(int slot, const engine::Image& picture, const std::string& file);
    std::string Extras() const;
    void Publish();
    void OnCompleteRelase(const Json& post);
    void Fail();

    Ref<UIPostVideoControl> control_;
    Ref<ShowUpload> upload_;
    std::vector<Slot> extrImage;
    Ref<engine::Texture> cover_;
    void ShowBusy();

    int coming_ = 0; // pictures on their way
    bool isPosting_ = false;
    std::string post_; // the post's id, once it is posted

    // From the template.
    Ref<engine::Picture> upLoadImage;
    Ref<engine::InputField> inputField;
    Ref<engine::Toggle> IsPublic;
    Ref<engine::Button> Post;
    Ref<Node> AddPic;
};
