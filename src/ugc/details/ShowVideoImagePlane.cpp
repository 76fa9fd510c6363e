#include "ugc/details/ShowVideoImagePlane.h"

#include "engine/device/Device.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(ShowVideoImagePlane, Behaviour, FIELDS(Pictures, par, origImage2, dots))

void ShowVideoImagePlane::ShowVideo(int type, const List<engine::Text>& media,
                                    const std::string& showImage) {
    constexpr int pictures = 1;
    if (type == pictures && !media.empty())
        for (const auto& picture : media)
            Add(picture);
    else
        Add(showImage);
    DestroyNow(origImage2); // the stops count it
    dots->SetActive(par->ChildCount() > 1);
}

void ShowVideoImagePlane::Add(const std::string& picture) {
    auto item = origImage2->Copy(par);
    item->SetActive(true);
    PictureLoader::Show(item->GetBelow<engine::Picture>(), picture, DownType::Texture);
}

// A mask cuts off backgrounds that would go on by themselves.
void ShowVideoImagePlane::LateFrame() {
    float bar = engine::Device::ScreenSize().y - engine::Device::SafeArea().Top();
    float height = bar / engine::Canvas::Of(ThisNode())->PixelsPerUnit();
    Pictures->Rectangle().SetOffsetMax({0, height});
}
