/*
 * Tests how a moving camera's view decides whether an object counts as visible, and which
 * notifications the object gets. The constructor puts a box ten units in front of the eye,
 * registers it and runs one step, so each test starts with a clear view. The tests then add a
 * wall, turn the eye or destroy the box, and step the client so that the change takes effect.
 */
using Korvanth.Vashmere.Occlusion.Dynamic;

namespace Korvanth.Vashmere.Tests.World;

public sealed class OcclusionTests : IDisposable
{
    /// <summary>
    /// Field initialisers run from top to bottom, so the client exists before the eye is created in
    /// it.
    /// </summary>
    private readonly Client _client = new();
    private readonly Transform _eye = new SceneObject("Eye", typeof(Camera), typeof(OcclusionCamera)).Transform;
    private readonly Watched _watched;
    private readonly ObjectOcclusionController _occludee;

    public OcclusionTests()
    {
        var thing = new SceneObject("Thing", typeof(BoxCollider));
        thing.Transform.Position = new(0, 0, 10);
        _watched = thing.AddComponent<Watched>();
        _occludee = thing.AddComponent<ObjectOcclusionController>();
        _occludee.Init();
        OcclusionControl.Instance.RegisterOccludee(_occludee);
        _occludee.EnableOcclusion(now: true);
        _client.Step();
    }

    public void Dispose() => _client.Dispose();

    /// <summary>
    /// Appends each callback to one string, so a single comparison checks both their order and
    /// their number.
    /// </summary>
    private sealed class Watched : Component, IOcclusionHandler
    {
        public string Told = "";

        public void OnVisible() => Told += "seen ";

        public void OnVisibleLate() => Told += "late ";

        public void OnInvisible() => Told += "hidden ";
    }

    /// <summary>
    /// Stands halfway between the eye and the box, covering z from 4.5 to 5.5.
    /// </summary>
    private static SceneObject Wall()
    {
        var wall = new SceneObject("Wall", typeof(BoxCollider), typeof(Occluder));
        wall.Transform.Position = new(0, 0, 5);
        wall.GetComponent<BoxCollider>()!.Size = new(6, 6, 1);
        return wall;
    }

    [Fact]
    public void An_object_is_notified_once_when_a_wall_hides_it_and_when_it_is_visible_again()
    {
        var wall = Wall();
        _client.Step(3);
        wall.SetActive(false);
        _client.Step(3);
        _eye.EulerAngles = new(0, 180, 0);
        _client.Step(3);
        // The clear view, the wall, its removal and the turn each add their part once, although
        // three steps follow each change.
        Assert.Equal("seen late hidden seen late hidden ", _watched.Told);
        Assert.False(_occludee.InFrustum);
    }

    [Fact]
    public void A_viewer_can_be_allowed_to_see_through_walls()
    {
        Wall();
        _client.Step();
        // Takes effect without a step, but only against walls: once the eye has turned away, the
        // box is hidden although the function still returns true.
        OcclusionControl.Instance.SetForceVisible(_ => true);
        Assert.True(_occludee.IsVisible);
        _eye.EulerAngles = new(0, 180, 0);
        _client.Step();
        Assert.False(_occludee.IsVisible);
        _eye.EulerAngles = Vector3.Zero;
        OcclusionControl.Instance.SetForceVisible(null);
        Assert.False(_occludee.IsVisible);
    }

    [Fact]
    public void Destroyed_objects_are_no_longer_watched()
    {
        // The test does not unregister the box, so the following steps have to cope with an
        // occludee that is gone.
        EngineObject.Destroy(_occludee.SceneObject);
        _client.Step(3);
        Assert.True(OcclusionControl.Instance.IsPointVisible(new(0, 0, 5)));
        Assert.False(OcclusionControl.Instance.IsPointVisible(new(0, 0, -5)));
    }
}
