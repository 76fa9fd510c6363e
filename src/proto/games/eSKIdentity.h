// eSKIdentity: the roles of the space-wolf game: the crew is good.
#pragma once

ENUM(eSKIdentity, Def, Gooder, Bader)
