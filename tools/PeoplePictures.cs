using Korvanth.Vashmere.Player;

namespace Korvanth.Tools;

/// <summary>Shows how somebody moves: moments from left to right, seen from ahead, his right, behind and his left.</summary>
internal static class PeoplePictures
{
    private const int Moments = 8;

    /// <param name="Every">seconds between two moments</param>
    private sealed record Movement(string Name, float Every, Action<Mannequin, float> Act, float Before = 1.2f);

    private static readonly Movement[] _movements =
    [
        new("stand", 0.5f, (m, t) => { }),
        new("walk", 0.11f, (m, t) => m.Go(new(0, 1.7f))),
        new("run", 0.08f, (m, t) => m.Go(new(0, 4.6f))),
        new("back", 0.08f, (m, t) => m.Go(new(0, -4.6f))),
        new("right", 0.08f, (m, t) => m.Go(new(4.6f, 0))),
        new("left", 0.08f, (m, t) => m.Go(new(-4.6f, 0))),
        new("aslant", 0.08f, (m, t) => m.Go(new(3.2f, 3.2f))),
        new("stop", 0.07f, (m, t) => m.Go(new(0, t < 0 ? 4.6f : 0))),
        new("crouch", 0.05f, (m, t) => m.Stand = 1 - 2 * Math.Clamp(t / 0.25f, 0, 1)),
        new(
            "sneak",
            0.12f,
            (m, t) =>
            {
                m.Stand = -1;
                m.Go(new(0, 2));
            }
        ),
        new("turn", 0.1f, (m, t) => m.Yaw = 120 * Math.Clamp(t / 0.5f, 0, 1)),
        new("look", 0.1f, (m, t) => m.Look = new(Math.Clamp(t / 0.7f, 0, 1) * 160 - 80, 0)),
        new("aside", 0.1f, (m, t) => m.Look = new(0, Math.Clamp(t / 0.7f, 0, 1) * 120 - 60)),
        new("jump", 0.12f, (m, t) => m.Jump(t)),
        new("reload", 0.27f, (m, t) => m.Once("Reload", t)),
        new("shoot", 0.03f, (m, t) => m.Once("Shoot", t)),
    ];

    public static bool Draw(Studio studio, string[] words)
    {
        var weapon = words.FirstOrDefault(w => Assets.Load<SceneObject>($"Weapons/{w}/{w}_Parts") != null) ?? "AKR";
        foreach (var movement in _movements.Where(m => !words.Except([weapon]).Any() || words.Contains(m.Name)))
            if (!Draw(studio, movement, weapon))
                return false;
        return true;
    }

    private static bool Draw(Studio studio, Movement movement, string weapon)
    {
        const float step = 1 / 120f;
        var somebody = new Mannequin(weapon);
        studio.Camera.Clear = ClearMode.Color;
        studio.Camera.Background = Color.Parse("#AEB9BC");
        studio.Camera.FieldOfView = 16;
        var sheet = new ContactSheet(Moments, 4, 190, 240);
        int column = 0;
        for (float t = -movement.Before; column < Moments; t += step)
        {
            movement.Act(somebody, t);
            somebody.Step(step);
            if (t < column * movement.Every)
                continue;
            for (int side = 0; side < 4; side++)
            {
                var towards = Vector3.Transform(Vector3.UnitZ, Maths.Euler(-4, side * 90, 0));
                var middle = somebody.Place + new Vector3(0, 0.95f, 0);
                studio.Camera.Transform.Position = middle + towards * 6.9f;
                studio.Camera.Transform.LookAt(middle);
                if (!sheet.Take(studio.Camera, column, side))
                    return false;
            }
            column++;
        }
        sheet.Save($"out/people-{movement.Name}.png");
        somebody.Leave();
        return true;
    }
}
