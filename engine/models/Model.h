// Model: what a glTF 2.0 file holds: nodes with meshes, materials and bones, and clips. Everybody's
// tools write such files.
//
//   auto girl = FindAsset<Model>("models/avatar/girl"); // content/models/avatar/girl.glb or .gltf
//   if (girl)
//       Ref<Node> body = (*girl)->Build(parent);        // as often as needed: meshes are shared
//   auto wave = FindClip("models/clips/wave");
//
// A file's x runs to the left and ours to the right: places and turns are mirrored as they come in.
// An animation goes round when its `extras` hold `"loop": true`.
#pragma once

#include "engine/draw/Mesh.h"
#include "engine/files/Content.h"
#include "engine/gfx/Material.h"
#include "engine/scene/Clip.h"

namespace engine {

class Model final : public Object {
    DESCRIBED(Model)

    // Files may come from other users: whatever they say of sizes and numbers is checked. Other files
    // that they name are read from `folder` of content/, or refused when there is none.
    static Result<Ref<Model>> Read(std::string_view bytes, std::string name,
                                   std::string_view folder = {});
    // The same of an .obj file: see ObjReader.
    static Result<Ref<Model>> ReadObj(std::string_view text, std::string name);
    static Result<Ref<Object>> Load(const std::string& name,
                                    const ContentFile& file); // for Assets.h
    static bool Exists(const std::string& name);

    const std::string& Name() const { return name_; }

    // The file's top node, or one of the model's name that holds them when there are several.
    Ref<Node> Build(const Ref<Node>& parent = {}) const;

    // The curves go by paths from the node that Build gives.
    const std::vector<Shared<Clip>>& Clips() const { return clips_; }
    Shared<Clip> FindClip(std::string_view name) const; // none when there is none

    // The meshes, materials and textures end with the model.
    const std::vector<Ref<Mesh>>& Meshes() const { return meshes_; }
    const std::vector<Ref<Material>>& Materials() const { return materials_; }
    const std::vector<Ref<Texture>>& Textures() const { return textures_; }

private:
    friend class ModelReader;
    friend class ObjReader;
    void Ending() override;

    struct Part {
        std::string name;
        int parent = -1; // comes before it
        Vector3 position;
        Quaternion rotation;
        Vector3 scale{1, 1, 1};
        Ref<Mesh> mesh;
        std::vector<Ref<Material>> materials;
        std::vector<int> bones;          // parts
        std::vector<float> blendWeights; // from the start; none: all 0
    };
    static void Dress(const Part& part, const std::vector<Ref<Node>>& nodes, Node& node);

    std::string name_;
    std::vector<Part> parts_; // at least one
    std::vector<Shared<Clip>> clips_;
    std::vector<Ref<Mesh>> meshes_;
    std::vector<Ref<Material>> materials_;
    std::vector<Ref<Texture>> textures_;
};

// The first clip of a model that holds little else. Errors name what is wrong with the file.
Result<Shared<Clip>> FindClip(std::string_view model);

} // namespace engine
