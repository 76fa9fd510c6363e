// What one chooses while painting a garment: the side that one sees, and what to paint with.
#pragma once

ENUM(EnumPaintClothDir, Front, Behind)

// Camera is a photo of the user's album, PhoneTex one of the phone.
ENUM(EnumPaintClothResourceType, Camera = 1, PhoneTex, Decal, Text, DynamicPaint)
