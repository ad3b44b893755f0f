using System.Reflection;
using Xunit.Sdk;

namespace Rooms.Tests;

/// <summary>Runs the test with a perfect connection, with a poor one, and over real UDP.</summary>
public sealed class EveryNetAttribute : DataAttribute
{
    public override IEnumerable<object[]> GetData(MethodInfo testMethod) => Enum.GetValues<Net>().Select(net => new object[] { net });
}
