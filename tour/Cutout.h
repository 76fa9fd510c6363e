// Cutout: a picture of one thing of the world without anything around it, for icons of clothes, goods and
// people: ./play --cut FOLDER models/props/sofa models/avatar/hat001@0
//
// The light is that of content/scenes/Cutout.yaml.
#pragma once

#include <string>

namespace engine {
class Image;
}

class Cutout {
public:
    static constexpr int Side = 512; // the longer one of the picture, in pixels

    static Result<void> Open(); // first

    // A model, or a template with things of the world in it; "@90" at its end turns it to the right by so
    // much, instead of the little that shows its depth. Writes FOLDER/sofa.png.
    static Result<void> Take(const std::string& thing, const std::string& folder);

private:
    static Result<Ref<Node>> Build(const std::string& name);
    static Result<engine::Image> Draw(const Ref<Node>& thing);
    static engine::Image Framed(const engine::Image& drawn);
};
