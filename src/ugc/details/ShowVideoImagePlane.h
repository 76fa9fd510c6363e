// ShowVideoImagePlane: what a scene looks like, at the top of its page: pictures that a swipe changes, or a film without
// its sound.
#pragma once

namespace engine {
class Picture;
}

class ShowVideoImagePlane final : public Behaviour {
    DESCRIBED(ShowVideoImagePlane)

    // `type`: 1 pictures, 2 a film of the album, 3 one of a web page. Until a film plays, its still `showImage` shows.
    void ShowVideo(int type, const List<engine::Text>& media, const std::string& showImage);

protected:
    void LateFrame() override;
    void Destroyed() override;

private:
    Ref<engine::Picture> Add(const std::string& picture);
    void PlayFile(const Ref<engine::Picture>& onto, const std::string& film);
    void PlayPage(const Ref<engine::Picture>& onto, const std::string& page);

    enum class Plays { Nothing, File, Page };
    Plays plays_ = Plays::Nothing;

    // From the template.
    Ref<Node> Pictures;   // all of them, up to the screen's edge below the phone's status bar
    Ref<Node> par;        // where the pictures go
    Ref<Node> origImage2; // copied for each
};
