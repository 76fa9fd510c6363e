// DECRenderSetMono: the rows for the look of a scene. What is changed there shows at once, and is saved with the scene.
#pragma once

class DECAttrCreater;
namespace AnimatorEditor {
class EnvirDataSave;
class LightRenderDataList;
class VolumeDataSave;
} // namespace AnimatorEditor

// A look that the server keeps, for any scene.
class DECRenderSetSaveData final : public Record {
    DESCRIBED(DECRenderSetSaveData)
    Shared<AnimatorEditor::EnvirDataSave> envirDataSave;
    Shared<AnimatorEditor::VolumeDataSave> volumeDataSave;
    Json sceneMatData; // of all things; it goes back to the server as it came
};

class DECRenderSetMono final : public Behaviour {
    DESCRIBED(DECRenderSetMono)

protected:
    void Created() override;
    void Enabled() override;

private:
    void AskForPresets();
    void SetSceneSetting(int index);
    void SavePreset();

    void CreateAttrs();
    void AddPresets();
    Routine AddPresetsLater();
    void AddSky();
    void AddFog();
    void AddBloom();

    void SetSky(const std::string& name); // "": none
    void SetStrength(float strength);
    void SetColour(Colour colour);
    void UpdateEnvironment();
    void UpdateVolume();
    void Keep();

    AnimatorEditor::EnvirDataSave& Around() const;

    Ref<DECAttrCreater> attrCreater;
    Shared<AnimatorEditor::LightRenderDataList> list; // the scene's
    std::vector<std::string> skyMatOptions;
    std::vector<std::pair<std::string, std::string>> presetDict; // ids and names
    bool isAsking = false;                                       // for the presets, or it has them
    Json material_;                                              // of the one that came last
};
