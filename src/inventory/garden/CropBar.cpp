#include "inventory/garden/CropBar.h"

#include "components/icons/BesideFace.h"
#include "engine/templates/Template.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Rectangle.h"

#include <algorithm>

DESCRIBE(CropBar, FollowBar, FIELDS(plantimg, droopimg, wormimg, haverstimg), METHODS(OnTap))

Ref<CropBar> CropBar::Make(const Ref<Node>& land, const Ref<Node>& parent,
                           const Callback<>& tapped) {
    auto bar = engine::BuildTemplate("UI/CropFarm/CropBar", parent)->Get<CropBar>();
    bar->tapped_ = tapped;
    auto place = land->Find("icon");
    bar->Init(place ? place : land);
    return bar;
}

void CropBar::InitPlant(planttooltype type) {
    plantimg->SetActive(type == planttooltype::nullland);
    droopimg->SetActive(type == planttooltype::water);
    wormimg->SetActive(type == planttooltype::worm);
    haverstimg->SetActive(type == planttooltype::reap);
}

// Above the tools at the lower edge. Further down the bed isn't to be seen either.
Vector2 CropBar::Beside(Vector2 place) const {
    const Vector2 size = ThisNode().Rectangle().Size();
    const float lowest = ThisNode().Parent()->Rectangle().Area().y + size.y / 2;
    if (place.y < lowest - size.y)
        return Away;
    place.y = std::max(place.y, lowest);
    return BesideFace(ThisNode(), size.x, place);
}

void CropBar::SetReachable(bool isReachable) {
    auto group = ThisNode().GetOrAdd<engine::CanvasGroup>();
    group->SetAlpha(isReachable ? 1 : 0.6f);
    group->SetBlocksPointers(isReachable);
}
