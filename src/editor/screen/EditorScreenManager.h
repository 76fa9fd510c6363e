// EditorScreenManager: while somebody edits a place, the ways of things that move by themselves and the ropes of those
// that hang come along with the things, and the editor of components hears what is chosen.
// Not in use yet: GetTweenComponnet.
#pragma once

class HGObject;
class TweenComponent;

class EditorScreenManager {
public:
    static void AddEventHandle(); // with the editor's screen
    static void RemoveEventHanld();

    static inline PerWorld<Ref<HGObject>> currentHGObject;                // chosen last
    static Ref<TweenComponent> GetTweenComponnet(const Ref<Node>& thing); // to be tried; or none

private:
    static void SelectObject(const Ref<HGObject>& object);
    static void Complete(const Node& thing);
    static void RefreshTranslate(const Ref<Node>& thing);
};
