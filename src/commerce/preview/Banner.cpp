/*
 * Fills a scroller with one copy of the template per picture and moves on to the next after
 * autoDragTime. A drag stops the countdown, and so does a picture that was dragged but not left.
 */
#include "commerce/preview/Banner.h"

#include "assets/cache/ResourceUtility.h"
#include "engine/controls/ItemStops.h"
#include "engine/controls/ScrollView.h"
#include "engine/ui/Picture.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(Banner, Behaviour, FIELDS(picture))

void Banner::InitList(const List<Text>& pictures) {
    picture->SetActive(false);
    auto content = picture->Parent();
    // Removes the copies of an earlier call, or the new pictures would follow the old ones.
    VantaClient::ResourceUtility::ClearChildren(content, 1);
    for (const Text& address : pictures) {
        auto page = picture->Copy(content);
        page->SetActive(true);
        PictureLoader::Show(page->Get<engine::Picture>(), address, DownType::Texture);
    }
    count_ = int(pictures.size());
    left_ = autoDragTime;
    draggedFrom_.reset();
    isHeld_ = false;
    Get<engine::ItemStops>()->enough = 0.12f;
    Get<engine::ItemStops>()->GoToAtOnce(0);
}

int Banner::Current() const { return Get<engine::ItemStops>()->Current(); }
void Banner::MoveToPage(int index) {
    left_ = autoDragTime;
    Get<engine::ItemStops>()->GoTo(index);
}

// Whoever drags it and leaves it where it was wants to look at that one.
void Banner::PerFrame() {
    const bool isDragged = Get<engine::ScrollView>()->IsDragged();
    if (isDragged && !draggedFrom_)
        draggedFrom_ = Current();
    else if (!isDragged && draggedFrom_)
        isHeld_ = Current() == std::exchange(draggedFrom_, std::nullopt);
    // The time starts over in full once none of these holds. With fewer than two pictures it never
    // runs, so the remainder below never divides by 0.
    if (count_ < 2 || isDragged || isHeld_)
        left_ = autoDragTime;
    else if ((left_ -= Clock::FrameTime()) <= 0)
        MoveToPage((Current() + 1) % count_);
}
