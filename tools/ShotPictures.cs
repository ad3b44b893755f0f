/*
 * Shows the traces of a short burst on each kind of surface that can be found in a level. Draw
 * loads the level and prepares occlusion, weapons and effects, which must be ready before Fire
 * emits impacts. Targets then chooses one place for each surface, and each place gets a column of
 * the sheet, with a row for each moment. The console lists which column belongs to which surface.
 */
using System.Globalization;
using Korvanth.Vashmere.Core;
using Korvanth.Vashmere.Effects;
using Korvanth.Vashmere.Occlusion.Dynamic;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;
using Korvanth.Workshop.Levels;

namespace Korvanth.Tools;

/// <summary>
/// Fires at all surfaces of a level, usually from three metres away. The rows show the moment of the last shot, a little later, and the marks
/// that stay.
/// </summary>
internal static class ShotPictures
{
    private const int Shots = 5;

    /// <summary>
    /// Seconds after the last shot. They must rise, because Draw steps from one to the next.
    /// </summary>
    private static readonly float[] _moments = [1 / 60f, 0.15f, 2];

    public static bool Draw(Studio studio, string[] words)
    {
        // A word that begins with a digit is the distance, and the first other word is the level.
        var distance = float.Parse(words.FirstOrDefault(w => char.IsDigit(w[0]), "3"), CultureInfo.InvariantCulture);
        var level = Assets.Load<Level>("Levels/" + words.FirstOrDefault(w => !char.IsDigit(w[0]), "Saltgate"))!;
        Scenes.Load("Levels/" + level.Name, additive: false);
        studio.Step();
        var camera = studio.Camera;
        camera.GetOrAdd<MainCamera>();
        camera.FieldOfView = 30;
        OcclusionControl.Instance.Initialize(camera);
        WeaponManager.Instance.InitWithAllWeapons();
        EffectsInitializer.InitializeAll(camera);
        var targets = Targets(level);
        var sheet = new ContactSheet(targets.Count, _moments.Length, 300, 220);
        var column = 0;
        foreach (var (surface, target) in targets)
        {
            Console.WriteLine($"{column}: {surface}");
            // The cross product needs an axis that is not parallel to the normal: X for floors and
            // ceilings, Y for walls.
            var aside = Vector3.Cross(target.Normal, Math.Abs(target.Normal.Y) > 0.5f ? Vector3.UnitX : Vector3.UnitY);
            // Looks from the side and slightly from above, at exactly the given distance. For a
            // floor the sum is (0, 1.2, -0.5) with the length 1.3, so three metres put the camera
            // 2.77 up and 1.15 aside.
            camera.Transform.Position = target.Point + Maths.Normalize(target.Normal + aside * 0.5f + new Vector3(0, 0.2f, 0)) * distance;
            camera.Transform.LookAt(target.Point);
            for (int shot = 0; shot < Shots; shot++)
            {
                // Spreads the shots from 0.25 to 0.75 across the view, at heights of 0.45 and 0.6
                // in turn, so that the marks do not cover each other.
                Fire(camera, new(0.25f + 0.125f * shot, 0.45f + 0.15f * (shot % 2)));
                // Shots are 6 steps apart, a tenth of a second. None follow the last shot, so the
                // moments count from it.
                studio.Step(shot < Shots - 1 ? 6 : 0);
            }
            var time = 0f;
            for (int row = 0; row < _moments.Length; row++)
            {
                // Steps just the time since the previous row, at 60 steps a second: 1, 8 and 111
                // steps.
                studio.Step((int)MathF.Round((_moments[row] - time) * 60));
                time = _moments[row];
                if (!sheet.Take(camera, column, row))
                    return false;
            }
            column++;
        }
        return sheet.Save("shots-" + level.Name);
    }

    private static void Fire(Camera camera, Vector2 at)
    {
        var (from, direction) = camera.ViewportToRay(at);
        var hits = HitCaster.Cast(from, direction, new HitParameters(30, 50, 200, 20, new Damage()));
        SurfaceImpactsEmitter.Instance.EmitImpacts(WeaponId.AKR, hits.SurfaceHits, ViewMode.FPS, 2);
    }

    /// <summary>Finds a place for each surface by looking around from the positions that players can reach.</summary>
    private static SortedDictionary<SurfaceType, RayHit> Targets(Level level)
    {
        // Sorted by surface, so the order of the columns does not depend on which one is found
        // first.
        var targets = new SortedDictionary<SurfaceType, RayHit>();
        foreach (var view in level.All<Workshop.Levels.Pieces.View>())
            for (int i = 0; i < 400; i++)
            {
                var eye = level.Ground(view).Translation + new Vector3(0, view.High, 0);
                // Any direction around, but limited up and down. The choice is random, so a rare
                // surface can be missed and then gets no column.
                var way = Vector3.Transform(Vector3.UnitZ, Maths.Euler(Rand.Range(-20f, 50f), Rand.Range(0f, 360f), 0));
                // Nearer hits would leave no room for the camera at its usual three metres. TryAdd
                // keeps the first place found for a surface.
                if (Physics.RayCast(eye, way, out var hit, 25, Layers.BulletLayerMask) && hit.Distance > 3)
                    targets.TryAdd(SurfaceTypes.Parse(hit.Collider.SceneObject.Tag), hit);
            }
        return targets;
    }
}
