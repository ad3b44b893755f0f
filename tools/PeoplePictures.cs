/*
 * Drives a Performer through named movements and puts the pictures of each movement on one contact
 * sheet. Draw reads the words and makes a new performer for each movement, so that no pose or
 * position carries over. FromOutside and ThroughOwnEyes prepare the sheet and the camera and give
 * Play a callback that takes the picture of one moment. Play owns the clock: it sets the keys,
 * steps the world and calls back when a picture is due. A failed picture ends the run, after its
 * performer has left.
 */
using Korvanth.Engine.Geometry;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Tools;

/// <summary>
/// Shows how a character moves. Time runs from left to right, and the rows are views from the front, the right, the back, the left, or in
/// first person.
/// </summary>
internal static class PeoplePictures
{
    /// <summary>
    /// The sheets must have room for this many pictures: FromOutside uses it as the number of
    /// columns, while ThroughOwnEyes has a fixed grid of 4 x 2, which must change along with it.
    /// </summary>
    private const int Moments = 8;
    /// <summary>
    /// The seconds of one step. Turning speeds are multiplied by it, so 300 a second becomes 2.5 in
    /// a step.
    /// </summary>
    private const float Frame = 1 / 120f;

    /// <param name="Act">Sets the keys for a time in seconds. Times below 0 are before the first picture.</param>
    /// <param name="Every">The seconds between two pictures.</param>
    private sealed record Movement(string Name, float Every, Action<Performer, float> Act);

    /// <summary>
    /// Act runs before each step, also during the lead-in with its negative times. Performer.Step
    /// clears Jump and Look, but MoveX, MoveY and Crouch stay as they are. A movement that changes
    /// at 0 therefore sets its key on both sides of 0, as "start" and "stop" do.
    /// </summary>
    private static readonly Movement[] _movements =
    [
        new("stand", 0.5f, (_, _) => { }),
        new("walk", 0.11f, (p, _) => p.Keys.MoveY = 0.35f),
        new("run", 0.08f, (p, _) => p.Keys.MoveY = 1),
        new("back", 0.08f, (p, _) => p.Keys.MoveY = -1),
        new("right", 0.08f, (p, _) => p.Keys.MoveX = 1),
        new("left", 0.08f, (p, _) => p.Keys.MoveX = -1),
        new("aslant", 0.08f, (p, _) => (p.Keys.MoveX, p.Keys.MoveY) = (1, 1)),
        new("start", 0.07f, (p, t) => p.Keys.MoveY = t < 0 ? 0 : 1),
        new("stop", 0.07f, (p, t) => p.Keys.MoveY = t < 0 ? 1 : 0),
        new("crouch", 0.05f, (p, t) => p.Keys.Crouch = t >= 0),
        new("rise", 0.05f, (p, t) => p.Keys.Crouch = t < 0),
        new("sneak", 0.12f, (p, _) => (p.Keys.Crouch, p.Keys.MoveY) = (true, 1)),
        new("turn", 0.1f, (p, t) => p.Keys.Look = new(0, t is > 0 and < 0.4f ? 300 * Frame : 0)),
        new("flick", 0.04f, (p, t) => p.Keys.Look = new(0, t is > 0 and < 0.1f ? 900 * Frame : 0)),
        new(
            "look",
            0.1f,
            (p, t) =>
                p.Keys.Look = new(
                    (
                        t < -1 ? 200
                        : t > 0 ? -220
                        : 0
                    ) * Frame,
                    0
                )
        ),
        new("jump", 0.12f, (p, t) => p.Keys.Jump = t is >= 0 and < 0.1f),
        new("leap", 0.12f, (p, t) => (p.Keys.Jump, p.Keys.MoveY) = (t is >= 0 and < 0.1f, 1)),
        new("take", 0.07f, Once(p => p.Player.Mecanim.TakeWeapon(p.Player.Weaponry.CurrentWeapon!.AnimationWeaponId))),
        new("shoot", 0.03f, Once(p => p.Player.Mecanim.TriggerShoot())),
        new("flinch", 0.04f, Once(p => p.Player.Mecanim.Flinch(-p.Player.Transform.Forward - p.Player.Transform.Right))),
        new("reload", 0.27f, Once(p => p.Player.Mecanim.TriggerReload())),
        new("inspect", 0.4f, Once(p => p.Player.Mecanim.TriggerInspect())),
    ];

    private static Action<Performer, float> Once(Action<Performer> act) =>
        (p, t) =>
        {
            // Frame 0 has the time 0 and frame 1 has exactly Frame, so one step falls into this
            // range and the act happens once, just before the first picture.
            if (t is >= 0 and < Frame)
                act(p);
        };

    /// <summary>
    /// The words can come in any order: the first one that names a WeaponId is the weapon, "own"
    /// selects the first person, and the rest are movements. Without a movement, the whole table is
    /// drawn.
    /// </summary>
    public static bool Draw(Studio studio, string[] words)
    {
        // Capital letters matter here: "akr" is not a weapon, and would be taken for the name of a
        // movement.
        var weapon = words.FirstOrDefault(w => Enum.IsDefined(typeof(WeaponId), w)) ?? "AKR";
        var isOwnView = words.Contains("own");
        string[] names = [.. words.Except([weapon, "own"])];
        (studio.Camera.Clear, studio.Camera.Background) = (ClearMode.Color, Color.Parse("#AEB9BC"));
        foreach (var movement in _movements.Where(m => names.Length == 0 || names.Contains(m.Name)))
        {
            var performer = new Performer(weapon);
            var isDrawn = isOwnView ? ThroughOwnEyes(studio, movement, performer) : FromOutside(studio, movement, performer);
            // Leaves before the result is checked, so that the player and its ground are also
            // removed after a failure.
            performer.Leave();
            if (!isDrawn)
                return false;
        }
        return true;
    }

    private static bool FromOutside(Studio studio, Movement movement, Performer performer)
    {
        var sheet = new ContactSheet(Moments, 4, 190, 240);
        studio.Camera.FieldOfView = 16;
        var isDrawn = Play(
            movement,
            performer,
            moment =>
            {
                for (int side = 0; side < 4; side++)
                {
                    // The side is also the row of the sheet. It turns the view by 0, 90, 180 or
                    // 270 degrees around the person.
                    var towards = Vector3.Transform(Vector3.UnitZ, Maths.Euler(-4, side * 90, 0));
                    // Read again for each picture, because the performer moves. The camera follows
                    // at a constant distance, which keeps the person equally large in all columns.
                    var middle = performer.Place + new Vector3(0, 0.95f, 0);
                    studio.Camera.Transform.Position = middle + towards * 6.9f;
                    studio.Camera.Transform.LookAt(middle);
                    if (!sheet.Take(studio.Camera, moment, side))
                        return false;
                }
                return true;
            }
        );
        return isDrawn && sheet.Save($"people-{movement.Name}");
    }

    private static bool ThroughOwnEyes(Studio studio, Movement movement, Performer performer)
    {
        var sheet = new ContactSheet(4, 2, 400, 225);
        // The yard of the performer is just a collider, so without these posts there would be
        // nothing against which to see the view move.
        var town = Backdrop();
        performer.LendEyes(studio.Camera);
        // Fills the sheet row by row: moment 5 goes to column 1 of row 1.
        var isDrawn = Play(movement, performer, moment => sheet.Take(moment % 4, moment / 4));
        // Must happen before Draw lets the performer leave, because it still needs the player to
        // detach the cameras.
        performer.TakeEyesBack();
        EngineObject.DestroyNow(town);
        return isDrawn && sheet.Save($"own-{movement.Name}");
    }

    /// <summary>
    /// Steps through a movement and calls take with 0 to 7 as the pictures become due. Stops with
    /// false as soon as take does.
    /// </summary>
    private static bool Play(Movement movement, Performer performer, Func<int, bool> take)
    {
        var moment = 0;
        // Starts 1.5 seconds early, so that the first picture shows a movement under way, and
        // "stop" has a run that it can end.
        for (var frame = -180; moment < Moments; frame++)
        {
            var time = frame * Frame;
            movement.Act(performer, time);
            performer.Step(Frame);
            // A picture is taken at the first frame that reaches its time. With 0.03 seconds
            // between pictures, picture 1 is due after 3.6 frames and is taken at frame 4. The
            // counter rises just when a picture is due, because && skips take otherwise.
            if (time >= moment * movement.Every && !take(moment++))
                return false;
        }
        return true;
    }

    /// <summary>A background for first-person pictures: a floor with posts at equal distances.</summary>
    public static SceneObject Backdrop()
    {
        var all = new SceneObject("Backdrop");
        Put(new(0, -0.05f, 0), new(60, 0.1f, 60), "#8D8878");
        // The posts stand 4 apart, and x is shifted by 2, so none stands at x = 0, where the
        // performer starts. The nearest columns are at -2 and 2. Neighbours differ in colour; the
        // test also works for negative sums, whose odd remainder is -1.
        for (int x = -3; x <= 3; x++)
        for (int z = -3; z <= 3; z++)
            Put(new(x * 4 + 2, 1, z * 4), new(0.5f, 2, 0.5f), (x + z) % 2 == 0 ? "#8C5A3C" : "#4E7A86");
        return all;

        void Put(Vector3 at, Vector3 size, string color)
        {
            var shape = new Solid();
            shape.Box(at, size);
            var box = new SceneObject("Box").AddComponent<MeshRenderer>();
            (box.Mesh, box.Material) = (new Mesh(shape), new Material(Shader.Pbr) { Color = Color.Parse(color) });
            // Below one parent, so that callers have a single object to destroy.
            box.Transform.SetParent(all.Transform, false);
        }
    }
}
