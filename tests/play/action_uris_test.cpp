// The ways out of the child's part of the app.
#include "controls/dialogs/ParentalFlyout.h"
#include "tests/play/Player.h"

using namespace WhApp;
using play::Player;

namespace {

ParentalFlyout* gate(Player& child) {
    const auto found = child.seesAll([](Node* node) { return dynamic_cast<ParentalFlyout*>(node); });
    return found.empty() ? nullptr : static_cast<ParentalFlyout*>(found[0]);
}

// The tile with this text.
Node* tile(Player& child, const std::string& text) {
    const auto found = child.seesAll([&](Node* node) {
        auto* label = dynamic_cast<Label*>(node);
        return label && label->text() == text;
    });
    return found.empty() ? nullptr : found[0];
}

}  // namespace

TEST(Gate, AChildDoesntReachTheParentsPage) {
    for (Size frame : {Size{1366, 768}, Size{1024, 768}})
        play::play(
            [frame](Player& child) {
                child.waitsForHome();
                child.taps("parents_section");
                child.waits(0.5f);
                ASSERT_TRUE(gate(child));
                child.takesPicture("gate_" + std::to_string(int(frame.width)));

                const std::string home = child.page();
                child.taps(tile(child, "="));
                EXPECT_FALSE(gate(child));
                child.taps("parents_section");
                child.waits(0.5f);
                child.pressesBack();
                EXPECT_FALSE(gate(child));
                EXPECT_EQ(child.page(), home);

                child.taps("parents_section");
                child.waits(0.5f);
                child.taps(tile(child, std::to_string(gate(child)->question().getAnswer())));
                EXPECT_FALSE(gate(child));
            },
            frame);
}
