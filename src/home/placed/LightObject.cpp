/*
 * The lamp's light is found and put in place on awaking, and takes on the saved light data, if
 * there is any, during setup.
 */
#include "home/placed/LightObject.h"

#include "components/lighting/LightData.h"
#include "engine/draw/Light.h"
#include "proto/records/ItemData.h"
#include "scene/document/BuildsData.h"
#include "scene/document/ElementManager.h"

DESCRIBE(LightObject, EffectObject)

void LightObject::OnAwake() {
    EffectObject::OnAwake();
    mlight = ThisNode().GetBelow<engine::Light>(Inactive::Include);
    // A light on the object's own node must be left alone: zeroing that would move the whole lamp.
    if (mlight && &mlight->ThisNode() != &ThisNode()) {
        mlight->ThisNode().SetLocalPosition(Vector3::Zero);
        mlight->ThisNode().SetLocalAngles(Vector3::Zero);
    }
}

void LightObject::OnInit() {
    EffectObject::OnInit();
    if (!mbuildata)
        return;
    // Makes sure there is a build record, as the next step reads lightdata from it.
    if (!mbuildata->elementbuilddata)
        mbuildata->elementbuilddata =
            ElementManager::GetBuildsDataByElementData(mbuildata->elementData, "");
    if (const auto& saved = mbuildata->elementbuilddata->lightdata)
        UseLightData(*saved);
}

void LightObject::UseLightData(const LightData& data) {
    if (mlight)
        data.ApplyTo(*mlight);
}
