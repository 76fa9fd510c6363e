// VideoDyListItem: one film of the film feed, with who posted it, what people can do with it, and the way to where it
// was taken.
#pragma once

#include "social/feed/CircleData.h"

class OnlineVideoPlayer;
class VideoDyView;
namespace engine {
class Label;
class Picture;
class Progress;
class VideoPlayer;
} // namespace engine

class VideoDyListItem final : public Behaviour {
    DESCRIBED(VideoDyListItem)

    void InitData(const Ref<VideoDyView>& feed, const Shared<CircleData>& post, bool isCurrent);
    void SilderCurIndex(bool isCurrent); // the current one plays, the others only load
    void ShowMarks();

    // The template's.
    void PlayClick();
    void UserBtnClick();
    void FollowClick();
    void DianZanClick();
    void PInLunClick();
    void ShareClick();
    void EnterClcik();

protected:
    void Created() override;
    void PerFrame() override;
    void Disabled() override;

private:
    bool Plays() const { return isCurrent_ && isSeen_ && !isPaused_; }
    void GoOn();
    void StartPlayer();
    void Fit(int width, int height);
    void OnPrepared();
    void OnFailed(const std::string& why);

    Ref<VideoDyView> feed_;
    Shared<CircleData> circleData;
    bool isCurrent_ = false, isSeen_ = false;
    bool isLoading_ = false; // its film was asked for
    bool isPaused_ = false;  // by the user

    // From the template.
    Ref<engine::Picture> videos, usericon, sceneicon;
    Ref<engine::VideoPlayer> film;
    Ref<OnlineVideoPlayer> page; // for films that web pages hold
    Ref<engine::Label> username, des, dianzanNum, pinlunNum, shareNum, scenename;
    Ref<Node> guanzhued, dianzanfalse, dianzantrue, share, scene, Play;
    Ref<engine::Progress> Done;
};
