using System.Globalization;
using Korvanth.Vashmere.Effects;
using Korvanth.Vashmere.Occlusion.Dynamic;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;
using Korvanth.Workshop.Levels;

namespace Korvanth.Tools;

/// <summary>Fires at whatever one sees from a place in Saltgate, and shows what that leaves.</summary>
internal static class ShotPictures
{
    public static bool Draw(Studio studio, string[] words)
    {
        var seconds = words
            .Select(w => float.TryParse(w, CultureInfo.InvariantCulture, out var s) ? s : -1)
            .FirstOrDefault(s => s >= 0, 0.05f);
        var view = words.FirstOrDefault(w => !float.TryParse(w, CultureInfo.InvariantCulture, out _)) ?? "match";
        Scenes.Load("Levels/Saltgate", additive: false);
        studio.Step();
        LevelPictures.LookFrom(studio.Camera, Assets.Load<Level>("Levels/Saltgate")!, view);
        studio.Camera.GetOrAdd<Vashmere.Core.MainCamera>();
        OcclusionControl.Instance.Initialize(studio.Camera);
        EffectsInitializer.InitializeAll(studio.Camera);
        var shot = new HitParameters(60, 50, 200, 20, new Damage());
        var surfaces = new SortedDictionary<SurfaceType, int>();
        for (int row = 0; row < 5; row++)
        for (int column = 0; column < 9; column++)
        {
            var ray = studio.Camera.ViewportToRay(new(0.1f + column * 0.1f, 0.15f + row * 0.15f));
            var hits = HitCaster.Cast(ray.From, ray.Direction, shot);
            foreach (var hit in hits.SurfaceHits.Take(1))
                surfaces[hit.surface] = surfaces.GetValueOrDefault(hit.surface) + 1;
            SurfaceImpactsEmitter.Instance.EmitImpacts(WeaponId.AKR, hits.SurfaceHits, ViewMode.FPS, 2);
        }
        Console.WriteLine(string.Join(", ", surfaces.Select(s => $"{s.Key} {s.Value}")));
        studio.Step(Math.Max(1, (int)(seconds * 60)));
        return studio.Save($"shots-{view}-{seconds}", settle: 0);
    }
}
