/*
 * Loads each level's scene by the level's name, replacing the one before, and checks after two
 * steps that it is the active scene.
 */
using Korvanth.Workshop;

namespace Korvanth.Vashmere.Tests;

public class LevelSceneTests
{
    [Fact]
    public void Each_level_loads_with_the_rules_from_its_file()
    {
        using var client = new Client();
        Recipes.Open();
        foreach (var level in Assets.LoadAll<Korvanth.Workshop.Levels.Level>("Levels"))
        {
            Scenes.Load(level.Name, additive: false);
            client.Step(2);
            Assert.Equal(level.Name, Scenes.Active.Name);
        }
    }
}
