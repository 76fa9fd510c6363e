/*
 * Makes the music components known: registers their types, names InitObject as the maker for saved
 * MusicBinderSave components, and has MusicBinderComponent listen to the room, so that songs
 * started by others are heard here too.
 */
#include "components/Classes.h"

#include "components/framework/SceneElement.h"
#include "components/music/AudioBinders.h"
#include "components/music/MusicBinderComponent.h"
#include "components/music/MusicMover.h"
#include "components/music/ShObjectBehaviour.h"
#include "components/music/UnshObjectBehaviour.h"

using namespace ObjComponentConfig;

void ComponentClasses::Music() {
    engine::RegisterTypes<AudioReactor, LightAudioBinder, MusicBinderSaveData, ParticleBehaviour,
                          ShObjectBehaviour, ShaderAudioBinder, TransformAudioBinder,
                          UnshObjectBehaviour>();
    SceneElement::Make(ComponentClass::MusicBinderSave, &MusicBinderComponent::InitObject);
    MusicBinderComponent::Share();
}
