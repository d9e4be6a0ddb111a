/*
 * Steps Box2D worlds and checks what reaches the engine's nodes, then loads collision shapes from
 * a property list and puts them on a body. A body finds its node through the pointer in its user
 * data, and stepWorld carries position and angle over to it. Shapes go from a file into a
 * ShapeCache and from there, by name, onto a body as fixtures, with lengths divided by the file's
 * own ptm_ratio.
 */
#include "engine/files.h"
#include "engine/physics.h"

using namespace engine;

namespace {

TEST(PhysicsTest, nodesFollowTheirBodies) {
    b2World world({0, -10});
    const Ref<Node> node = Node::create();
    b2BodyDef def;
    def.type = b2_dynamicBody;
    def.position = toMeters({64, 320});
    def.userData.pointer = reinterpret_cast<uintptr_t>(node.get());
    def.angle = b2_pi / 2;
    b2Body* body = world.CreateBody(&def);
    b2CircleShape ball;
    ball.m_radius = 0.5f;
    body->CreateFixture(&ball, 1);
    // CreateBody copies the definition, node pointer included, so it is cleared on the new body;
    // otherwise two bodies would move one node.
    world.CreateBody(&def)->GetUserData().pointer = 0;  // a body without a node
    for (int i = 0; i < 60; ++i) stepWorld(world, 1.f / 60);
    EXPECT_FLOAT_EQ(node->position().x, 64);
    // One second at 10 m/s² is a fall of 5 metres. Sixty Euler steps give about 5.08, hence the
    // tolerance.
    EXPECT_NEAR(node->position().y, 320 - 5 * PointsPerMeter, 5);
    // Box2D turns counterclockwise in radians and the node clockwise in degrees, so pi/2 becomes
    // -90.
    EXPECT_FLOAT_EQ(node->rotation(), -90);
    EXPECT_EQ(nodeOf(body), node.get());
}

TEST(PhysicsTest, shapesComeFromPropertyLists) {
    const std::string file = files().writable() + "shapes.plist";
    // At 16 points to the metre the first outline is a rectangle of 2 by 1 metres. The second has
    // its points on one line and the third has only two points.
    files().write(file, R"(<plist version="1.0"><dict>
        <key>metadata</key><dict><key>ptm_ratio</key><real>16</real></dict>
        <key>bodies</key><dict><key>road_1</key><dict>
            <key>anchorpoint</key><string>{0.25, 0.5}</string>
            <key>fixtures</key><array>
                <dict><key>fixture_type</key><string>POLYGON</string>
                    <key>density</key><real>2</real><key>friction</key><real>0.9</real>
                    <key>filter_groupIndex</key><integer>-1</integer><key>userdataCbValue</key><integer>5</integer>
                    <key>polygons</key><array>
                        <array><string>{0, 0}</string><string>{32, 0}</string><string>{32, 16}</string><string>{ 0,16 }</string></array>
                        <array><string>{0, 0}</string><string>{10, 10}</string><string>{20, 20}</string></array>
                        <array><string>{0, 0}</string><string>{10, 10}</string></array>
                    </array></dict>
                <dict><key>fixture_type</key><string>CIRCLE</string><key>isSensor</key><true/>
                    <key>circle</key><dict><key>position</key><string>{16, 0}</string><key>radius</key><real>8</real></dict></dict>
            </array></dict></dict></dict></plist>)");
    ShapeCache cache;
    ASSERT_TRUE(cache.load(file));
    EXPECT_FALSE(cache.load(file + ".missing"));
    // The failed load just before has not disturbed what was loaded; a name that isn't in the file
    // gets the middle.
    EXPECT_EQ(cache.anchorPoint("road_1"), (Point{0.25f, 0.5f}));
    EXPECT_EQ(cache.anchorPoint("road_2"), (Point{0.5f, 0.5f}));

    b2World world({0, 0});
    b2BodyDef def;
    def.type = b2_dynamicBody;
    b2Body* body = world.CreateBody(&def);
    EXPECT_FALSE(cache.addFixtures(body, "road_2"));
    ASSERT_TRUE(cache.addFixtures(body, "road_1"));
    const b2Fixture* circle = body->GetFixtureList();  // the newest first
    const b2Fixture* polygon = circle->GetNext();
    ASSERT_NE(polygon, nullptr);
    EXPECT_EQ(polygon->GetNext(), nullptr);  // the flat and the open outline are left out
    EXPECT_TRUE(circle->IsSensor());
    // 8 points / 16 = 0.5 metres.
    EXPECT_FLOAT_EQ(circle->GetShape()->m_radius, 0.5f);
    EXPECT_TRUE(polygon->TestPoint({1.9f, 0.9f}));
    EXPECT_FALSE(polygon->TestPoint({2.1f, 0.9f}));
    EXPECT_FLOAT_EQ(polygon->GetDensity(), 2);
    EXPECT_FLOAT_EQ(polygon->GetFriction(), 0.9f);
    EXPECT_EQ(polygon->GetFilterData().groupIndex, -1);
    // The file gives no mask, so Box2D's default, which collides with all categories, has to stay.
    EXPECT_EQ(polygon->GetFilterData().maskBits, 0xffff);
    EXPECT_EQ(const_cast<b2Fixture*>(polygon)->GetUserData().pointer, 5u);
    files().remove(file);
}

}  // namespace
