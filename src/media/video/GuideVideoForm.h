// GuideVideoForm: pictures and films that explain a scene, one at a time, in categories.
#pragma once

#include "chat/panel/RoomSilence.h"
#include "core/util/Latest.h"

class UGCGuideVideoData;
namespace engine {
class Label;
class PageDots;
class Picture;
class Toggle;
} // namespace engine

class GuideVideoForm final : public Behaviour {
    DESCRIBED(GuideVideoForm)

    void ShowForm(const std::string& sceneId);
    void SetCloseBack(const Callback<>& action) {
        closeback = action;
    } // once, when the user closes it

    // The template's.
    void LeftPage();
    void RightPage();
    void ShowPlayBtn(); // pauses the film
    void Resume();
    void OnClickClose();

protected:
    void Destroyed() override;

private:
    void MakeTabs(const List<Shared<UGCGuideVideoData>>& categories);
    void ApplyDataByIndex(int index);
    void StartPlay(const UGCGuideVideoData& item);
    void PlayVideo(const std::string& url);
    void StopAll();

    enum class Plays { Nothing, File, Page };
    Plays plays_ = Plays::Nothing;
    bool hadPage_ = false; // whether any item so far was a web page
    List<Shared<UGCGuideVideoData>> showdatas;
    Callback<> closeback;
    int playindex = 0;
    Latest started_{this};
    RoomSilence silence_;

    // From the template.
    Ref<engine::Picture> videoimg;
    Ref<engine::Label> desctext;
    Ref<engine::PageDots> mswitch;
    Ref<Node> mswitchmain;    // the tabs of the categories
    Ref<engine::Toggle> main; // copied for each
    Ref<Node> playbtn, leftbtn, rightbtn;
    std::vector<Ref<engine::Toggle>> tabs_;
};
