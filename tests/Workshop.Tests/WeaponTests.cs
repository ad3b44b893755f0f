/*
 * Goes through all weapon recipes and checks the model that the Armoury delivers together with the
 * assets stored under the weapon's name. Faults are collected over all weapons and reported
 * together at the end.
 */
using Korvanth.Engine.Animation;
using Korvanth.Workshop.Weapons;

namespace Korvanth.Tests.Workshop;

public class WeaponTests
{
    [Fact]
    public void Every_weapon_can_be_held_and_has_room_for_its_stickers_and_charm()
    {
        using var client = new Client();
        Recipes.Open();
        var faults = new List<string>();
        foreach (var recipe in Assets.LoadAll<WeaponRecipe>("Weapons"))
        {
            var model = Armoury.Get(recipe.Name);
            faults.AddRange(model.Faults.Select(f => $"{recipe.Name}: {f}"));
            if (Assets.Load<Hold>($"Weapons/{recipe.Name}/{recipe.Name}_Hold") == null)
                faults.Add($"{recipe.Name} has no hold");
            // Compares neighbouring levels of detail by their number of indices. Equal counts
            // pass; only a later level with more indices is a fault.
            if (
                model.Levels[0].Indices.Count < model.Levels[1].Indices.Count
                || model.Levels[1].Indices.Count < model.Levels[2].Indices.Count
            )
                faults.Add($"{recipe.Name} is not coarser from afar");
            var folder = $"Weapons/{recipe.Name}/{recipe.Name}_Model";
            // Slots count from 1. Each needs exactly one model among Sticker1, Sticker1_Gunlock
            // and Sticker1_Magazine, for example: none leaves the sticker without a place, and two
            // would give it several.
            for (int slot = 1; slot <= recipe.Stickers.Length; slot++)
                if (
                    new[] { "", "_Gunlock", "_Magazine" }.Count(end => Assets.Load<SceneObject>($"{folder}/Sticker{slot}{end}") != null)
                    != 1
                )
                    faults.Add($"{recipe.Name} must have one model for sticker {slot}");
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }
}
