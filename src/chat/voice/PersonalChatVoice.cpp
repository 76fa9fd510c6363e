#include "chat/voice/PersonalChatVoice.h"

DESCRIBE(PersonalChatVoice, AnimatorEditor::SingleModel<PersonalChatVoice>)
