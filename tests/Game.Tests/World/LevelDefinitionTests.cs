/*
 * Checks that the level definitions agree with the scenes they name: game modes, tags, spawn
 * points and the picture of the map. One test loads the levels one after another in a single
 * client, and the searches read whatever scene is loaded, so they have to follow the load and its
 * two steps. The first level that fails ends the loop.
 */
using Korvanth.Rooms.Match;
using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.LevelDesign;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Sound.Ambient;
using Korvanth.Workshop;
using Korvanth.Workshop.Levels;

namespace Korvanth.Vashmere.Tests.World;

public class LevelDefinitionTests
{
    [Fact]
    public void Each_level_has_known_modes_and_tags_spawn_points_for_both_teams_and_a_matching_map()
    {
        using var client = new Client();
        Recipes.Open();
        var levels = LevelResourceManager.Instance.Levels;
        Assert.Contains(levels, level => level == LevelCatalog.GetLevel("Saltgate"));
        foreach (var level in levels)
        {
            Scenes.Load(level.SceneName, additive: false);
            client.Step(2);
            var zones = Scenes.FindAll<GameModeZones>(inactive: true).SelectMany(zones => zones.GameModes.Values);
            // Except leaves the names that ModeNames.All lacks, so an unknown mode fails whether
            // it stands in the definition or in the zones of the scene.
            Assert.Empty(level.GameModes.Concat(zones).Except(ModeNames.All));
            var tags = Scenes
                .FindAll<Collider>(inactive: true)
                .Select(collider => collider.SceneObject.Tag)
                .Where(tag => tag.Contains('/'));
            Assert.DoesNotContain(tags, tag => !SurfaceTypes.IsSurfaceTag(tag) && !AmbientTypeTags.IsAmbientTag(tag));
            var spawns = new SpawnZonePicker();
            Assert.NotEqual(spawns.GetSpawnPoint(Team.Ct).Position, spawns.GetSpawnPoint(Team.Tr).Position);
            // The floor of a zone is flat, so a higher point is on top of an object.
            var unfit = Scenes
                .FindAll<TeamSpawnZone>(inactive: true)
                .SelectMany(zone =>
                    zone.Points.Where(point => point.Y > zone.Points.Min(other => other.Y) + 0.3f || IsInsideObject(point))
                );
            // The lowest point of a zone serves as its floor: with a floor at 0.15, a point at 0.5
            // is unfit and one at 0.4 passes.
            Assert.Empty(unfit);

            var frame = Overview.Frame(Assets.Load<Korvanth.Workshop.Levels.Level>("Levels/" + level.Name)!);
            var schema = level.Schema;
            // Comparing text rounds both sides to two decimals, and a failure names the level. The
            // camera size is half the width of the frame.
            Assert.Equal(
                $"{level.Name} {frame.Centre.X:0.##} 0 {frame.Centre.Y:0.##} {frame.Width / 2:0.##}",
                $"{level.Name} {schema.CameraPosition.X:0.##} 0 {schema.CameraPosition.Z:0.##} {schema.CameraSize:0.##}"
            );
        }
    }

    /// <summary>
    /// The tiny sphere sits one unit above the feet, so the ground underneath does not count.
    /// </summary>
    private static bool IsInsideObject(Vector3 feet) =>
        Physics.OverlapSphere(feet + Vector3.UnitY, 0.01f, Layers.DefaultLayerMask).Length > 0;
}
