// CombineMesh: dresses figures that are no avatars, such as those of clothes racks: garments move with the bones
// of the same names.
//
//   CombineMesh::WearCloth(figure, garments);
//
// Not in use yet: StartCombine.
#pragma once

namespace engine {
class SkinnedMeshRenderer;
}
namespace VantaClient {
class UserClothElementData;
}

class CombineMesh final : public Behaviour {
    DESCRIBED(CombineMesh)
    using Garments = List<Shared<VantaClient::UserClothElementData>>;

    Ref<Node> cloth;
    void StartCombine(); // puts `cloth` on

    static void WearCloth(const Ref<Node>& body, const Garments& userCloths);
    // With a picture and a painting of its own, if any. None when it can't be had.
    static void LoadCloth(const std::string& clothname, const std::string& extratex,
                          const std::string& paint_json, const Callback<Ref<Node>>& loadComplete);

    // The body's, by the names of those that the mesh came with.
    static std::vector<Ref<Node>> BonesFor(const Ref<Node>& body,
                                           const engine::SkinnedMeshRenderer& mesh);

private:
    static void Bind(const Ref<Node>& body, const Ref<Node>& garment);
};
