// ModelPointData: what is bound to the elements of the loaded scene in the older way, by their guids.
#pragma once

namespace AnimatorEditor {

class MusicBinderData;
class ParticleBinderData;

class ModelPointData {
public:
    static void Clear(); // the scene is left

    static inline PerWorld<Map<std::string, Shared<MusicBinderData>>> MusicSet;
    static inline PerWorld<Map<std::string, Shared<ParticleBinderData>>> EffectorSet;
};

} // namespace AnimatorEditor
