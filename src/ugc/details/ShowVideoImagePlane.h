// ShowVideoImagePlane: what a scene looks like, at the top of its page: pictures that a swipe changes.
#pragma once

class ShowVideoImagePlane final : public Behaviour {
    DESCRIBED(ShowVideoImagePlane)

    // `type`: 1 pictures, 2 a video, 3 one of a video service. Of a video its still `showImage` is shown.
    void ShowVideo(int type, const List<engine::Text>& media, const std::string& showImage);

protected:
    void LateFrame() override;

private:
    void Add(const std::string& picture);

    // From the template.
    Ref<Node> Pictures;   // all of them, up to the screen's edge below the phone's status bar
    Ref<Node> par;        // where the pictures go
    Ref<Node> origImage2; // copied for each
    Ref<Node> dots;       // which one it is; of a single one they say nothing
};
