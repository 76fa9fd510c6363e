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
    void Ask(const Callback<>& leave); // first, if something was written or added

protected:
    void Destroyed() override;

private:
    struct Slot { // for another picture
        Ref<engine::Picture> picture;
        std::string name; // that the server gave it; "" while there is none
        Ref<engine::Texture> texture;
        int chosen = 0; // how often; the last one counts, whichever comes first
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
    std::string post_; // its id, once it was

    // From the template.
    Ref<engine::Picture> upLoadImage;
    Ref<engine::InputField> inputField;
    Ref<engine::Toggle> IsPublic;
    Ref<engine::Button> Post;
    Ref<Node> AddPic;
};
