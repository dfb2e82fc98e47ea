// Faces that go through each other, as a chimney goes through its roof.
#pragma once

#include "content/models/model.h"

namespace content {

// Divides them where they meet: the game paints whole faces one after the other.
void CutWhereFacesMeet(Model& model);

}  // namespace content
