/*
 * Tests that rooms joined by a door are drawn according to the room the camera is in. The rooms
 * come from a small scene text, and the local function Drawn moves the camera, runs a step and
 * lists the walls that are still enabled. The camera remembers whether it has been in a room, so
 * the order of the calls matters.
 */
using Korvanth.Vashmere.Occlusion.Static;

namespace Korvanth.Vashmere.Tests.World;

public sealed class StaticOcclusionTests
{
    /// <summary>
    /// Along x the hall covers -5 to 5, the store 7 to 17 and the door 3 to 9. The door therefore
    /// bridges the gap and reaches two units into both rooms: x = 4 is in hall and door, x = 6 in
    /// the door alone.
    /// </summary>
    private const string Rooms = """
        <Object Name="Rooms">
          <Object Name="Hall" Position="0 0 0"><StaticOcclusionArea/>
            <Object Name="Box" Scale="10 4 10"><StaticOcclusionAreaBox/></Object>
            <Object Name="HallWall"><MeshRenderer/></Object>
          </Object>
          <Object Name="Store" Position="12 0 0"><StaticOcclusionArea/>
            <Object Name="Box" Scale="10 4 10"><StaticOcclusionAreaBox/></Object>
            <Object Name="StoreWall"><MeshRenderer/></Object>
          </Object>
          <Object Name="Door" Position="6 0 0"><StaticOcclusionPortal _areas="#Hall; #Store" _meshRenderers="#StoreWall; #HallWall"/>
            <Object Name="Box" Scale="6 4 2"><StaticOcclusionPortalBox/></Object>
          </Object>
        </Object>
        """;

    [Fact]
    public void Only_rooms_that_are_visible_from_the_cameras_room_are_drawn()
    {
        using var client = new Client(null, ("Test/Rooms", Rooms));
        EngineObject.Clone(Assets.Load<SceneObject>("Test/Rooms")!);
        var eye = new SceneObject("Eye", typeof(Camera)).Transform;
        eye.Position = new(0, 0, 30);
        // Added after the rooms, because the component switches itself off in a level that has
        // none.
        eye.AddComponent<StaticOcclusionCamera>();

        // Until the camera has been in a room, everything is drawn.
        Assert.Equal("HallWall StoreWall", Drawn(0, 0, 30));
        Assert.Equal("HallWall", Drawn(0, 0, 0));
        Assert.Equal("HallWall StoreWall", Drawn(4, 0, 0));
        Assert.Equal("HallWall StoreWall", Drawn(6, 0, 0));
        Assert.Equal("StoreWall", Drawn(14, 0, 0));
        // The same place as in the first call, but by now the camera has been in a room, so
        // nothing is drawn.
        Assert.Equal("", Drawn(0, 0, 30));

        string Drawn(float x, float y, float z)
        {
            eye.Position = new(x, y, z);
            client.Step();
            return string.Join(' ', Scenes.FindAll<MeshRenderer>().Where(wall => wall.Enabled).Select(wall => wall.Name));
        }
    }

    [Fact]
    public void A_level_without_rooms_is_drawn_completely()
    {
        using var client = new Client();
        Assert.False(new SceneObject("Eye", typeof(Camera)).AddComponent<StaticOcclusionCamera>().Enabled);
    }
}
