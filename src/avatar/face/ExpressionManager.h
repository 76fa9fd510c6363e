// ExpressionManager: plays expressions on the faces of avatars. One is written like
// "wink?0?ZUOYANKAIHE:0,-1;0.1,100;0.3,-1": its name, 1 if it goes round, then for each shape the moments
// and weights, parted by "|"; -1 is the weight that the face has anyway. What begins with a digit is a
// face to keep instead, as UserFaceData::face_blendshape has it.
#pragma once

#include "core/Singleton.h"

namespace engine {
struct Clip;
}

class ExpressionManager final : public CSingletion<ExpressionManager> {
    DESCRIBED(ExpressionManager)

    static constexpr const char* Blinking = "dtbq_zhayan";

    // Below the node is the avatar. One that plays already goes on unless `forceReplay`. After it, the avatar blinks.
    void PlayExpression(const Ref<Node>& avatar, const std::string& name, const std::string& text,
                        bool forceReplay);
    void Blink(const Ref<Node>& avatar);     // every now and then, whenever nothing else plays
    void CloseEyes(const Ref<Node>& avatar); // until it blinks again
    void StopExpression(const Ref<Node>& avatar);

private:
    Map<std::string, Shared<engine::Clip>> mLoadedAniDataDic; // as written
};
