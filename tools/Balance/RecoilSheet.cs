/*
 * Draws a picture with one cell for each gun of the balance table and saves it under the name
 * Recoil. Draw chooses the guns and places the cells, and DrawGun fills a cell from back to front:
 * the player figure, the spread circles, the shots and the title. Put creates each of these
 * panels, with positions in pixels from the centre of the canvas and Y pointing up.
 */
using Korvanth.Vashmere.Weapons;
using Korvanth.Workshop.Balance;

namespace Korvanth.Tools;

/// <summary>
/// Shows where the bullets of a full magazine go if the player does not compensate for the recoil, next to a player at a distance of 15 m.
/// Half of the random spread lies inside of each circle.
/// </summary>
internal static class RecoilSheet
{
    private const int Columns = 7;
    private const float Width = 270;
    private const float Height = 340;
    private const float PixelsPerDegree = 25;
    private const float Metres = 15;
    /// <summary>
    /// At 15 m one degree spans 15 * 0.01745 = 0.262 m, so 25 pixels per degree become about 95.5
    /// pixels per metre.
    /// </summary>
    private const float PixelsPerMetre = PixelsPerDegree / Metres / Maths.DegToRad;

    public static bool Draw(Studio studio, string[] words)
    {
        var canvas = new SceneObject("Recoil", typeof(Canvas)).Transform;
        Put(canvas, Vector2.Zero, new(4000, 4000), Color.Parse("#1E262C"));
        // Without words all guns are drawn. An unknown id matches nothing and is passed over
        // silently.
        var rows = GunTable.Load().Guns.Where(gun => words.Length == 0 || words.Contains(gun.Id)).ToArray();
        for (var i = 0; i < rows.Length; i++)
        {
            // Centres the grid on the canvas. Columns 0 to 6 lie at -810 to 810. The whole-number
            // division gives the index of the last row, so 15 guns make three rows at 340, 0 and
            // -340.
            var cell = new Vector2((i % Columns - (Columns - 1) / 2f) * Width, ((rows.Length - 1) / Columns / 2f - i / Columns) * Height);
            DrawGun(canvas, cell - new Vector2(0, 70), rows[i], Assets.Load<GunParameters>($"Weapons/{rows[i].Id}/{rows[i].Id}")!);
        }
        return studio.Save("Recoil");
    }

    private static void DrawGun(Transform canvas, Vector2 aim, Gun row, GunParameters gun)
    {
        DrawTarget(canvas, aim);
        var recoil = new GunRecoil(gun);
        var shots = new (Vector2 At, float Chance)[gun.Ammunition.MagazineCapacity];
        for (var i = 0; i < shots.Length; i++)
        {
            // Shots are 60 / FireRate seconds apart, 0.1 s at a rate of 600. The clock starts at
            // 100 s, so the first shot is not treated as part of an earlier burst.
            var shot = recoil.ComputeShot(false, 100 + i * 60f / gun.FireRate);
            shots[i] = (
                aim + new Vector2(shot.YDeviation, shot.XDeviation) * PixelsPerDegree,
                shot.AngleDispertion + row.Still * row.Aimed
            );
        }
        // The spread is the diameter here, so the radius is half of the largest deviation. Attack
        // picks distances evenly between zero and that deviation, which puts half of them inside.
        // A spread of 2 degrees gives a circle 50 pixels wide.
        foreach (var (at, chance) in shots)
            Put(canvas, at, new(chance * PixelsPerDegree), Color.White.WithAlpha(0.1f), radius: 0.5f);
        for (var i = 0; i < shots.Length; i++)
            Put(
                canvas,
                shots[i].At,
                new(7),
                Color.Lerp(Color.Parse("#FFC848"), Color.Parse("#D85433"), i / (shots.Length - 1f)),
                radius: 0.5f
            );
        var title = Put(canvas, aim + new Vector2(0, 220), new(Width - 20, 30), Color.Clear).AddComponent<Label>();
        (title.Text, title.FontSize) = ($"{row.Id}  {row.Magazine} / {row.Rate}", 17);
    }

    /// <summary>Draws a player. The gun aims at the chest.</summary>
    private static void DrawTarget(Transform canvas, Vector2 aim)
    {
        // These measures repeat the hit zones in Attack, seen from its chest height of 1.38 m: the
        // head is 0.29 m higher with a radius of 0.125 m, and the chest is 0.46 m wide. Change
        // both together.
        var body = Color.Parse("#46545C");
        Put(canvas, aim, new Vector2(0.46f, 0.34f) * PixelsPerMetre, body);
        Put(canvas, aim - new Vector2(0, 0.35f) * PixelsPerMetre, new Vector2(0.34f, 0.35f) * PixelsPerMetre, body);
        Put(canvas, aim + new Vector2(0, 0.29f) * PixelsPerMetre, new Vector2(0.25f) * PixelsPerMetre, body, radius: 0.5f);
    }

    private static SceneObject Put(Transform canvas, Vector2 at, Vector2 size, Color color, float radius = 0)
    {
        var part = new SceneObject("Part");
        var panel = part.AddComponent<Panel>();
        (panel.Color, panel.Radius) = (color, radius);
        var rect = part.GetComponent<CanvasRect>()!;
        rect.SetParent(canvas, keepWorld: false);
        // With both anchors in the middle, the position is an offset from the centre and SizeDelta
        // is the full size.
        rect.AnchorMin = rect.AnchorMax = new(0.5f);
        (rect.AnchoredPosition, rect.SizeDelta) = (at, size);
        return part;
    }
}
