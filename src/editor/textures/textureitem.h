// textureitem: a cell with another surface for one part of a placed thing, or with none. A tap puts it on.
#pragma once

class BuildObject;
class texturedata;
namespace engine {
class Label;
class Material;
class Picture;
} // namespace engine

class textureitem final : public Behaviour {
    DESCRIBED(textureitem)

    void SetData(const Ref<BuildObject>& build, int index,
                 const Shared<texturedata>& data); // index: the part
    void SetIndexState(int index);
    void ClickItem();
    static void GiveUp(); // forgets what was tapped and isn't there yet

private:
    Ref<engine::Picture> img;
    Ref<Node> state; // shows one of its children; the first has the prices
    Ref<Node> none;  // in place of the picture
    Ref<engine::Label> jb, zs;
    Ref<BuildObject> mbuild;
    int curindex = 0;
    Shared<::texturedata> texturedata;
};
