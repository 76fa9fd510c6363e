/*
 * Describes both marks, the second as a kind of the first.
 */
#include "config/language/MultipleLanguageText.h"

DESCRIBE(MultipleLanguageText, Behaviour)
DESCRIBE(MultipleLanguageTextCeShi, MultipleLanguageText)
