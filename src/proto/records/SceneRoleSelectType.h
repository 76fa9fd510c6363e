// SceneRoleSelectType: how far somebody has come on the stage where characters are made; BackBtn_RoleCreate tells it.
#pragma once

ENUM(SceneRoleSelectType, InitPoint, SelectGender, InitData, SelectRole, RoleTShow, RoleTShowStart,
     SelectCloth, SelectClothMove, SelectBody, SelectFace, SelectFaceMove, ShowBody, ShowBodyMove)
