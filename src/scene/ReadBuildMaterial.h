// ReadBuildMaterial: the materials that a user gave to the things in a scene.
#pragma once

namespace MoxSaveMaterial {

class ReadBuildMaterial : public Record {
    DESCRIBED(ReadBuildMaterial)

    Text maps; // the names of the textures, with commas between them
};

} // namespace MoxSaveMaterial
