// LoadTextureMain: fetches a material from the content server, keeps its file, and puts the material into
// ResourceManager under its name.
// Not in use yet: StartWebLoadMaterialOnce.
#pragma once

class LoadTextureMain final : public Behaviour {
    DESCRIBED(LoadTextureMain)

    static Ref<LoadTextureMain> Instance() { return instance; } // the last one that was created

    void StartWebLoadMaterialOnce(const std::string& item, const Callback<bool>& cb);

    void Created() override { instance = this; }

private:
    Routine LoadMaterial(std::string item, Callback<bool> cb);

    static inline Ref<LoadTextureMain> instance;
};
