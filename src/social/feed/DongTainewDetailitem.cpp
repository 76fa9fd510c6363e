#include "social/feed/DongTainewDetailitem.h"

#include "engine/gfx/Texture.h"
#include "engine/layout/LayoutSize.h"
#include "engine/ui/Picture.h"
#include "social/feed/DongTaiNewController.h"
#include "social/feed/InputAndEmojiNode.h"

DESCRIBE(DongTainewDetailitem, PostBlock, FIELDS(texmaskWidth, texminHeight, texmaxHeight))

void DongTainewDetailitem::InitData(const Shared<CircleData>& post, DongTaiType type, int index) {
    _setTexture(post->width, post->height);
    PostBlock::InitData(post, type, index);
}

void DongTainewDetailitem::_setTexture(int width, int height) {
    float high =
        width > 0 && height > 0 ? texmaskWidth * float(height) / float(width) : texmaskWidth;
    resImg->ThisNode().GetOrAdd<engine::LayoutSize>()->SetPreferred(
        {-1, std::clamp(high, texminHeight, texmaxHeight)});
}

// Not all posts say how large theirs is.
void DongTainewDetailitem::PictureCame() {
    if (auto picture = resImg->Texture();
        picture && (roomData->width <= 0 || roomData->height <= 0))
        _setTexture(picture->Width(), picture->Height());
}

void DongTainewDetailitem::PinLunClick() {
    Watcher::Dispatch(DongTaiNewController::dongtaipinglunbytype, DONGTAICMMENTYPE::COMMENT, "",
                      "");
    Watcher::Dispatch(InputAndEmojiNode::setActivateInputField);
}
