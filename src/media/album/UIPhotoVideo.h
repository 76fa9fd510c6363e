// UIPhotoVideo: the page on which users choose a photo or a film of their album. A tap chooses, holding it shows it
// large.
#pragma once

#include "engine/input/PointerEvent.h"
#include "media/album/JsonPhotoVideoData.h"
#include "ui/lists/GrowingList.h"
#include "ui/lists/ListPages.h"

namespace engine {
class Button;
class Picture;
class Toggle;
} // namespace engine

// All photos, or all films.
class UIPhotoVideoList final : public GrowingList {
    DESCRIBED(UIPhotoVideoList)
    using Item = Shared<JsonPhotoVideoDataList>;

    const Item& Chosen() const { return chosen_; }
    void Choose(const Item& item); // none: the one that was, no more
    Listeners<> changed;
    bool isFilms = false;

protected:
    int Count() const override;
    bool IsComplete() const override { return items_.isComplete; }
    void Ask(const Callback<bool>& done) override;
    void ShowRow(const Ref<engine::ListRow>& row, int index) override;

private:
    ListPages<JsonPhotoVideoDataList> items_;
    Item chosen_;
};

class UIPhotoVideoItem final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(UIPhotoVideoItem)

    void Show(const Ref<UIPhotoVideoList>& list, const UIPhotoVideoList::Item& item);
    void OnPointerClick(const engine::PointerEvent& event) override;
    void OnLongPress(const engine::PointerEvent& event) override;

private:
    Ref<engine::Picture> Photo;
    Ref<Node> Film, Chosen;
    Ref<UIPhotoVideoList> list_;
    UIPhotoVideoList::Item item_;
};

class UIPhotoVideo final : public Behaviour {
    DESCRIBED(UIPhotoVideo)

    void Btn_BackBtnFun();
    void Btn_SelectOk();

protected:
    void FirstRun() override;

private:
    void ShowList(); // of the tab that is on

    Ref<engine::Toggle> Photos, Films; // the tabs
    Ref<UIPhotoVideoList> PhotoList, FilmList;
    Ref<engine::Button> Done;
};
