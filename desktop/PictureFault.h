// Thrown when a row or a drawing asks for something that can't be drawn; says why, for its author.
#pragma once

#include <stdexcept>

namespace desktop {

struct PictureFault : std::runtime_error {
    using std::runtime_error::runtime_error;
};

}  // namespace desktop
