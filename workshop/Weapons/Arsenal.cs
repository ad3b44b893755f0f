using Korvanth.Engine.Animation;

namespace Korvanth.Workshop.Weapons;

/// <summary>What is computed from the recipes of weapons, as assets beside them: "Weapons/AKR/AKR_Hold".</summary>
public sealed class Arsenal : IAssetSource
{
    private readonly string[] _names = [.. Engine.Assets.LoadAll<WeaponRecipe>("Weapons").Select(r => r.Name)];

    public IEnumerable<(string Path, Type Type)> Assets => _names.Select(n => ($"Weapons/{n}/{n}_Hold", typeof(Hold)));

    public EngineObject Make(string path)
    {
        var name = path.Split('/')[1];
        return Holds.Make(name);
    }
}
