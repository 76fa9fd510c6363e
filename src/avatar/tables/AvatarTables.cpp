/*
 * Lists which members each row of the avatar tables describes. There is no logic here: types and
 * defaults are in the header, and a member that a row type leaves out isn't part of its
 * description.
 */
#include "avatar/tables/AvatarTables.h"

namespace VantaClient {

// ShapeRow has no description of its own, so bodies and faces each list its members, in orders
// that differ. StypleRow lists none either: each of its three tables names what it has, and of
// those only the one for faces has Cengji. DRClothing adds one member to what DRHair lists.
DESCRIBE(DRCustomBody, DataRow,
         FIELDS(Name, Cengji, IsActive, Icon, ButtonStyple, IsSendContent, SendContent, Receive,
                Part, IsKeepChildrenScale, IsMirror, ScaleRangeMin, ScaleRangeMax, ScaleChange,
                PositionChange, RotationChange, BoneName, ParentStyple, IsBlend, BiggerBlendName,
                DefaultBlendValue, SmallerBlendName, BlendName))
DESCRIBE(DRCustomFace, DataRow,
         FIELDS(Name, Cengji, IsActive, Icon, ButtonStyple, IsSendContent, SendContent, Receive,
                ScaleRangeMin, ScaleRangeMax, ModifyType, BoneName, ParentStyple, IsBlend,
                BiggerBlendName, DefaultBlendValue, SmallerBlendName, ScaleChange, PositionChange,
                RotationChange, IsMirror, BlendName))
DESCRIBE(DRHair, DataRow,
         FIELDS(Name, ParentStyple, Cengji, IsActive, Icon, ButtonStyple, Prefab, Texture, Color))
DESCRIBE(DRClothing, DRHair, FIELDS(IsFollowShape))
DESCRIBE(StypleRow, DataRow)
DESCRIBE(DRCustomFaceStyple, StypleRow,
         FIELDS(Name, Cengji, IsActive, Icon, ButtonStyple, IsSendContent, SendContent, Receive,
                Part, IsKeepChildrenScale, IsMirror, ScaleRangeMin, ScaleRangeMax, ModifyType))
DESCRIBE(DRCustomHairStyple, StypleRow,
         FIELDS(Name, IsActive, Icon, ButtonStyple, IsSendContent, SendContent, Receive, Part,
                IsKeepChildrenScale, IsMirror, ScaleRangeMin, ScaleRangeMax, ModifyType))
DESCRIBE(DRCustomRole, StypleRow,
         FIELDS(Name, IsActive, ButtonStyple, ButtonPushFun, Icon, IsSendContent, SendContent,
                Receive, Part, IsKeepChildrenScale, IsMirror, ScaleRangeMin, ScaleRangeMax,
                ModifyType))

} // namespace VantaClient
