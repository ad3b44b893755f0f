/*
 * Simulates a shot at a standing, running or crouched player and photographs the ragdoll at fixed
 * moments. Draw reads the words and, for each place, asks Find for a position and a bullet
 * direction, then passes them to Fall. Fall prepares a performer, replaces it with a ragdoll,
 * fills a contact sheet while time advances, prints two measurements and removes its objects
 * before the next place.
 */
using Korvanth.Vashmere.Networking;
using Korvanth.Vashmere.Player;
using Korvanth.Workshop.Levels;

namespace Korvanth.Tools;

/// <summary>
/// Shows how a player falls after a shot, on flat ground, on stairs and in front of a wall. Time runs from left to right, and each row is a
/// different view.
/// </summary>
internal static class FallPictures
{
    private const float Frame = 1 / 60f;

    /// <summary>
    /// Seconds after the shot. They must ascend, because the simulation only runs forwards.
    /// </summary>
    private static readonly float[] _moments = [0, 0.12f, 0.25f, 0.4f, 0.6f, 0.9f, 1.4f, 2.5f, 5];

    /// <param name="Place">Where the player stands.</param>
    /// <param name="Shot">The direction of the bullet.</param>
    private readonly record struct Scene(Vector3 Place, Vector3 Shot);

    public static bool Draw(Studio studio, string[] words)
    {
        // The first word that names a bone is where the bullet hits. Without one, Spine2 is used.
        var bone = words.Select(w => Enum.TryParse<BipedBone>(w, out var b) ? b : (BipedBone?)null).FirstOrDefault(b => b != null);
        string[] all = ["flat", "stairs", "wall"];
        // With no place among the words all three are shown, so "crouched" alone gives three
        // sheets while "crouched wall" gives one.
        string[] places = [.. all.Where(p => words.Length == 0 || words.Contains(p) || !words.Intersect(all).Any())];
        Scenes.Load("Levels/Saltgate", additive: false);
        studio.Step();
        foreach (var place in places)
            if (!Fall(studio, place, Find(place), bone ?? BipedBone.Spine2, words))
                return false;
        return true;
    }

    private static Scene Find(string place)
    {
        var level = Assets.Load<Level>("Levels/Saltgate")!;
        if (place == "stairs")
        {
            // Takes the widest shape that rises between 0.8 and 2 m. The third matrix row is its Z
            // axis, flattened here to a horizontal direction; the player stands 0.3 of the length
            // along it from the centre, and the bullet flies the opposite way.
            var stairs = level.Shapes.Where(s => s.Rise is > 0.8f and < 2).MaxBy(s => s.Size.X);
            var up = new Vector3(stairs.At.M31, 0, stairs.At.M33);
            var at = stairs.At.Translation + up * stairs.Size.Z * 0.3f;
            return new(at with { Y = stairs.TopAt(at.X, at.Z) }, -up);
        }
        var site = level.All<Workshop.Levels.Pieces.Site>().First().Area.Centre;
        // Tries a grid of 10 by 10 points, 1 m apart, from -5 to 4 m around the site. The first
        // one with free space around it wins. The box is raised so that the ground itself does not
        // count, and First throws if no point is free.
        var around = Enumerable.Range(0, 100).Select(i => OnGround(new(site.X + i % 10 - 5, 0, site.Y + i / 10 - 5)));
        var middle = around.First(at => Physics.OverlapBox(at + new Vector3(0, 1.2f, 0), new(2.5f, 1, 2.5f), 1).Length == 0);
        if (place == "flat")
            return new(middle, Vector3.UnitZ);
        // Turns in steps of 15 degrees until a ray from 1 m above the ground meets a steep surface
        // within 30 m. The player stands 0.6 m before it and the bullet flies towards it, so the
        // fall meets the wall.
        for (int yaw = 0; ; yaw += 15)
        {
            var way = Vector3.Transform(Vector3.UnitZ, Maths.Euler(0, yaw, 0));
            if (Physics.RayCast(middle + Vector3.UnitY, way, out var wall, 30, 1) && wall.Normal.Y < 0.1f)
                return new(OnGround(wall.Point - way * 0.6f), way);
        }
    }

    /// <summary>
    /// The ray starts 2 m higher, so a point slightly below the surface still finds it. Without a
    /// hit the point is returned unchanged.
    /// </summary>
    private static Vector3 OnGround(Vector3 at) =>
        Physics.RayCast(at + new Vector3(0, 2, 0), -Vector3.UnitY, out var ground, 20, 1) ? ground.Point : at;

    private static bool Fall(Studio studio, string name, Scene scene, BipedBone bone, string[] words)
    {
        var performer = new Performer("AKR");
        // The level has its own ground.
        SceneObject.Find("Yard")!.SetActive(false);
        performer.Player.Transform.Position = scene.Place;
        // The player faces the shooter, so the bullet comes from the front.
        performer.Player.Transform.Rotation = Maths.LookRotation(-scene.Shot);
        performer.Player.Aim.OnTeamAssigned(Vashmere.Core.Team.Ct);
        performer.Player.Movement.OnTeamAssigned(Vashmere.Core.Team.Ct);
        performer.Keys.MoveY = words.Contains("running") ? 1 : 0;
        performer.Keys.Crouch = words.Contains("crouched");
        // One second of steps lets the stance and the running speed develop before the shot. The
        // ragdoll takes over both the pose and the velocity.
        for (int i = 0; i < 60; i++)
            performer.Step(Frame);
        var manager = RagdollManager.Instance;
        manager.Init(new("Guard", "Harbour"), new("Raider", "Dust"), 1, new RagdollSettings { AutoRelease = false });
        var player = performer.Player;
        // Kept from before the fall: the cameras and the printed height refer to this point, not
        // to the moving body.
        var place = player.Transform.Position;
        var hit = new NetworkMessage { direction = scene.Shot, hits = [new BulletHitData { bone = bone, impulse = 20 }] };
        manager.Spawn(new RagdollSpawnInfo(1, "Ct_Harbour", player.CharacterBiped, player.Movement.Velocity()), hit, null);
        player.SetBodyEnabled(false);

        var sheet = new ContactSheet(_moments.Length, 3, 250, 230);
        studio.Camera.FieldOfView = 30;
        var time = 0f;
        for (int moment = 0; moment < _moments.Length; moment++)
        {
            // Time carries over between moments. The first picture needs no step, and 0.12 s is
            // reached after 8 steps, at 0.133 s, so a picture can be up to a frame late.
            for (; time < _moments[moment]; time += Frame)
                App.Current.Step(Frame);
            for (int side = 0; side < 3; side++)
            {
                // The three views lie at -20, 50 and 120 degrees from the direction the player
                // faces, slightly raised and 4.6 m away.
                var towards = Vector3.Transform(-scene.Shot, Maths.Euler(0, side * 70 - 20, 0)) + new Vector3(0, 0.35f, 0);
                var middle = place + new Vector3(0, 0.7f, 0);
                studio.Camera.Transform.Position = middle + Maths.Normalize(towards) * 4.6f;
                studio.Camera.Transform.LookAt(middle);
                if (!sheet.Take(studio.Camera, moment, side))
                    return false;
            }
        }
        // Measured after the last moment. A negative height means that a bone lies below the
        // starting point, as after a fall down the stairs; the speed shows whether the body has
        // come to rest.
        var ragdoll = manager.GetRagdoll(1)!;
        Console.WriteLine(
            $"{name}: lowest bone {ragdoll.Biped.GetComponentsInChildren<Body>().Min(b => b.Transform.Position.Y) - place.Y:0.00} m, fastest {ragdoll.Biped.GetComponentsInChildren<Body>().Max(b => b.Velocity.Length()):0.00} m/s"
        );
        EngineObject.DestroyNow(manager.SceneObject);
        EngineObject.DestroyNow(ragdoll.SceneObject);
        performer.Leave();
        return sheet.Save($"fall-{name}-{bone}");
    }
}
