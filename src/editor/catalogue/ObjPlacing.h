// ObjPlacing: brings things of the catalogue into the place that is edited: ahead of the camera, or to where a finger
// carries them. A sky takes the place of the one that was there.
#pragma once

#include "ui/stack/UILoading.h"

class BuildObject;
class ItemData;
class ToolObject;
namespace engine {
class Picture;
}

class ObjPlacing final : public Behaviour {
    DESCRIBED(ObjPlacing)

    void GetCreateObject(const Shared<ItemData>& thing); // where the camera looks

    // It follows the finger until that is lifted. Over the catalogue it is only a picture, and let go there it is gone.
    void GetDropItem(const Shared<ItemData>& thing, int finger);
    void ClearDrag();

    Listeners<Shared<ItemData>, Ref<BuildObject>> placed; // none for a sky

    void PerFrame() override;
    void Disabled() override { ClearDrag(); }

private:
    void WhenThere(const Shared<ItemData>& thing, const Callback<>& then);
    void ChangeSky(const Shared<ItemData>& sky);
    void Carry(Vector2 pixel);
    void ClearBuild();
    void OnPointerUp(Vector2 pixel);
    void Drop(const Shared<ItemData>& thing, const Ref<BuildObject>& build);

    // From the template.
    Ref<Node> Bar; // the catalogue
    Ref<engine::Picture> Carried;

    Shared<ItemData> dropitem;  // what is carried
    Ref<BuildObject> dragbuild; // while it is over the place
    Ref<ToolObject> tool_;      // moves it
    bool isThere_ = false;
    int finger_ = 0;
    int awaited_ = 0; // things on their way
    Awaited busy_;
};
