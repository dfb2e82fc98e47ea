#include <gtest/gtest.h>

#include "content/models/catalogue.h"
#include "content/models/city.h"

namespace content {
namespace {

TEST(ModelsTest, EveryNumberHasAModelThatTheEngineCanDraw) {
    for (int id = 0; id < kModels; ++id) {
        Model const model = AllModels().Make(id);
        ASSERT_FALSE(model.faces.empty()) << id;
        for (Face const& face : model.faces) {
            ASSERT_EQ(face.points.size(), face.texture.size()) << id;
            ASSERT_TRUE(face.flags & kDrawable) << id;
            for (Vec const point : face.points) ASSERT_LT(Length(point), 600) << id;
        }
    }
}

TEST(ModelsTest, TwoBuildsGiveTheSameBytes) {
    for (int file = 1; file <= 3; ++file) EXPECT_EQ(MakeModelFile(file), MakeModelFile(file)) << file;
}

}  // namespace
}  // namespace content
