// texturepanitem: a group of surfaces below its name.
#pragma once

class BuildObject;
class texturedata;
class textureitem;
namespace engine {
class Label;
}

class texturepanitem final : public Behaviour {
    DESCRIBED(texturepanitem)

    void InitDatas(const Ref<BuildObject>& build, int index, const std::string& name,
                   const List<Shared<texturedata>>& datas); // index: the part that they are for

private:
    Ref<engine::Label> mtxt;
    Ref<Node> layout;
    Ref<textureitem> cell;
};
