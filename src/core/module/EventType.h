// EventType: the events of the module games' hub, HEventMain.
#pragma once

namespace Mox_HL {

// Gives HEventMain the keys under which listeners register and senders send. A key says nothing of
// its arguments: the first registration fixes them, as Register<int> does for GameCountTime, so
// look for that call before adding a listener or a send. The names also reach the log, since
// HEventMain prints a key through EnumName.
ENUM(EventType, ComeInGame, SceneHomeGuideExtendPoint, ContinueGuideExtendPoint, SceneHomeAddArea,
     CombinAddSave, CombinAddSaveComplete, DMMAttack, ChangeState, ChangeGameState,
     PlayerControlMove, HomeTaskContentComplete, CompleteHomeTask, PlayerReady, GameCountTime,
     GameWaitTime, GetIdentity, ShowIdentity, GameCountTimeEnd, RemovePlayerVoiceBar,
     AddPlayerVoiceBar, AddPlayerPoint, RemovePlayerPoint, GetStartWeapon, PlayLandDown,
     InitScenePhoto, CellOccupy, UpdataTeamScore, GamePlayingTime, StageStart, StageOver,
     StageCross, StageOut, StageLoadReady, StageLoadEnd, StageGenerateEnd, PlayerCrossStage,
     PlayerOutStage, TriggerComponent, TriggerEventComponent, OnPlayerRevive, CloseMusicBoxView,
     SetHomeGuidePoint, PreViewEnable, SetHomeInput, SetHomeMessageObj, SetHomePhotoWall,
     SetHomeMusicBox, ChangeWatcher, TPSWeaponFire, MTR_NpcLookBackPush, MTR_EStageOutResponse,
     MTR_EStageOutPush, MTR_EStageNpcLookBackPush, MTR_PlaySound, EStageCellDropPush)

} // namespace Mox_HL
