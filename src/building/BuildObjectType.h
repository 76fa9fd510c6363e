// BuildObjectType: gives a new thing of the catalogue the kind of BuildObject that it is: lamps, effects, message
// boards, photo walls and music boxes have their own. An area that has one of these classes lists it in its
// Classes.cpp; without it, the thing is a plain BuildObject.
#pragma once

class BuildObject;
class ElementData;
class ItemData;
class SceneElement;

class BuildObjectType {
public:
    static bool HasOwnKind(const ElementData& entry);
    static bool IsOwnBed(const Node& thing); // in the user's garden: the server tells of no other
    static Ref<BuildObject> CheckObjType(const Ref<Node>& node, const Shared<ItemData>& data,
                                         bool iseditor);
    // Of a saved thing that stands there again.
    static Ref<BuildObject> MakeBuild(const Ref<SceneElement>& element, const std::string& sceneId,
                                      bool iseditor = true);
};
