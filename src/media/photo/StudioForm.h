// StudioForm: the base of pages on which one makes oneself ready for a photo: the lists of poses, filters and stickers,
// and what a tap in them does. There is one pose and one filter at a time, and as many stickers as one likes. Who poses,
// and whose picture is filtered, the page itself says.
#pragma once

#include "core/module/MoxForm.h"
#include "core/util/Latest.h"
#include "media/PersonViewConfig.h"

namespace engine {
class Texture;
struct Clip;
struct ColourLookup;
} // namespace engine
class PhotoGraphItem;
class PhotoTagBar;

class StudioForm : public MoxForm {
    DESCRIBED(StudioForm)

    void OnAgain(); // asks for a refused list

protected:
    using Picture = Shared<photobgdata>;
    enum class Part { Backdrop, Filter, Pose, Sticker };

    void Listen(bool on) override;

    // -- For the page to say -----------------------------------------------------------------------------------------
    virtual Shared<engine::ColourLookup> Filter() { return nullptr; }
    // Returns whether the pose lasts. Then it is marked until another one is chosen, or PoseIsOver.
    virtual bool ShowPose(const Shared<engine::Clip>&, bool stays) { return stays; }
    void PoseIsOver(const std::string& id);
    virtual void EndPose() {}
    virtual void ShowFace(const std::string&) {}
    virtual void ShowOwnFace() {}

    // -- The lists ---------------------------------------------------------------------------------------------------
    void AddTabs(const Map<std::string, PersonViewConfig::Pictures>& kinds);
    void AddPoseTabs();
    void ShowFirstTab();
    virtual void AddNothing(photobgtype kind); // an item that takes away what is there
    virtual void AddPicture(const Picture& picture);
    Ref<PhotoGraphItem> AddItem(Part part, const std::string& id, const Callback<>& put);
    void ShowChosen();
    static photobgtype KindOf(const photobgdata& picture);
    static std::string IconOf(const photobgdata& picture);

    virtual void ClearEffect(Part part);
    void Unselect(); // no sticker has its frame
    bool WouldLoseStickers() const { return !mtagbars.empty() && !areKept_; }
    void AskAboutStickers(const Callback<>& agreed) const; // runs at once if none would be lost

    std::string Chosen(Part part) const;      // its id, or none
    static constexpr const char* Own = "own"; // the user's photo: a second tap asks for another one
    Map<Part, std::string> chosen_;
    bool areKept_ = false; // whether the stickers are on a photo that was taken

    // From the template.
    Ref<Node> photorect, tagpan;

private:
    using Pose = VantaClient::m_action_list::action_list_data;
    void AddTab(const std::string& name, const Callback<>& show);
    void ShowPictures(const PersonViewConfig::Pictures& pictures);
    void ShowPoses(const Shared<actiontype>& kind);
    void Empty();
    void SaveSceneBg(const Ref<PhotoGraphItem>& item); // an item was tapped
    void PutFilter(const std::string& name);
    void PutPose(const Pose& pose, bool stays);
    void PutTag(const Picture& picture, const Ref<engine::Texture>& texture);
    void OnReMoveTagBar(const Ref<PhotoTagBar>& bar);

    Map<std::string, Ref<PhotoTagBar>> mtagbars;
    bool isemjio = false; // a face that isn't their own
    Latest list_{this};

    // From the template.
    Ref<Node> Tab, Item, Failed;
};
