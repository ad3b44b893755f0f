using System.Reflection;
using Xunit.Sdk;

namespace Korvanth.Tests;

/// <summary>Runs a theory for each map of the game, also for those that are added later.</summary>
public sealed class EveryMapAttribute : DataAttribute
{
    public override IEnumerable<object[]> GetData(MethodInfo testMethod) =>
        from map in ContentFolder.At(folder: null).Entries
        where map.Root == "LevelDefinition"
        select new object[] { Path.GetFileName(map.Path) };
}
