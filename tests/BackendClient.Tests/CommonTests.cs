/*
 * Checks that properties and enumerations survive the mapping between the game's types and the
 * Protobuf ones, and how ZenkProperties answers for names that are missing, doubled or of another
 * type.
 */
using Korvanth.Zenk.Common;
using Platform = Korvanth.Zenk.Platform;

namespace BackendClient.Tests;

public sealed class CommonTests
{
    [Fact]
    public void Properties_keep_their_type_when_they_are_sent()
    {
        // There is one property for each type, and 5_000_000_000 does not fit an int, so a mapper
        // that narrowed it would be noticed.
        ZenkProperty[] properties = [new("i", 5), new("f", 1.5f), new("l", 5_000_000_000), new("s", "x"), new("b", true)];
        var back = PropertyMapper.Instance.ToOriginalArray(PropertyMapper.Instance.ToProtoArray(properties));
        Assert.Equal(properties.Select(p => (p.Name, p.ValueType, p.Value)), back.Select(p => (p.Name, p.ValueType, p.Value)));

        var table = new ZenkProperties(back);
        Assert.Equal(
            (5, 9, "x", true),
            (
                table.GetIntProperty("i", 0),
                table.GetIntProperty("none", 9),
                table.GetStringProperty("s", ""),
                table.GetBoolProperty("b", false)
            )
        );
        // A missing name gives the default, as "none" gave 9, but a wrong type throws.
        Assert.Equal("Property Long is not Int", Assert.Throws<InvalidCastException>(() => table.GetIntProperty("l", 0)).Message);
        Assert.Throws<ArgumentException>(() => new ZenkProperties(properties[0], properties[0]));
    }

    [Fact]
    public void Enumerations_are_mapped_by_name()
    {
        Assert.Equal(Platform.Ios, EnumMapper<Korvanth.Zenk.Protobuf.Platform, Platform>.ToOriginal(Korvanth.Zenk.Protobuf.Platform.Ios));
        // No member has the number 77, so the mapper throws instead of passing the number on.
        Assert.Throws<KeyNotFoundException>(() =>
            EnumMapper<Korvanth.Zenk.Protobuf.Platform, Platform>.ToOriginal((Korvanth.Zenk.Protobuf.Platform)77)
        );
    }
}
