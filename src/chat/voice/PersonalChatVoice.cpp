#include "chat/voice/PersonalChatVoice.h"

DESCRIBE(PersonalChatVoice, AnimatorEditor::SingleModel<PersonalChatVoice>)

void PersonalChatVoice::LeaveChannel(bool) { NotYetBuilt(); }
