// PhotoTagBar: a sticker on a photo that isn't taken yet, or a few words. A finger moves it. While it is chosen it has a
// frame: one corner takes it away, the other one turns and sizes it.
//
//   auto bar = ConstantUtils::LoadResouces<PhotoTagBar>("Media/Sticker", tags); // or "Media/StickerWords"
//   bar->InitSpriteSize(picture);
#pragma once

#include "core/events/Watcher.h"
#include "engine/input/PointerEvent.h"

namespace engine {
class InputField;
class Label;
class Picture;
class Texture;
} // namespace engine

class PhotoTagBar final : public Behaviour, public engine::PointerHandler {
    DESCRIBED(PhotoTagBar)

    void InitSpriteSize(const Ref<engine::Texture>& texture); // keeps the width
    void OnSelectTip();
    void OnUnselectTip(); // before the photo is taken
    void SetScale(float size);
    void Clear(); // MoxEventType::ReMoveTagBar tells of it

    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override;
    void OnBeginDrag(const engine::PointerEvent& event) override;
    void OnDrag(const engine::PointerEvent& event) override;
    void OnEndDrag(const engine::PointerEvent& event) override { OnPointerUp(event); }

protected:
    void PerFrame() override;

private:
    void Move(const engine::PointerEvent& event);
    void OnRotDrag(const engine::PointerEvent& event);

    // From the template.
    Ref<engine::Picture> icon;
    Ref<Node> frame, rotbar, closebar;
    Ref<engine::InputField> minput; // of words only
    Ref<engine::Label> Hint;        // while there are none; a photo doesn't show it

    std::optional<int> touchid; // the finger that holds it
    bool rotenter = false;      // at the corner
};
