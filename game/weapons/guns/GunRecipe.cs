using System.Xml.Linq;
using Korvanth.Workshop.Balance;

namespace Korvanth.Vashmere.Weapons;

/// <summary>
/// <c>&lt;Gun Path="Weapons/AKR/AKR" Kind="Guns/Rifle"/&gt;</c>: a gun like all of its kind, with the numbers of its row in the table
/// of guns. Further attributes change it, as they would in a text of its own.
/// </summary>
[Holds(Fields = typeof(GunParameters))]
public sealed class GunRecipe : Recipe<GunParameters>, IReadsElement
{
    private GunParameters? _gun;

    public void Read(XElement element, ContentReader reader)
    {
        foreach (var attribute in element.Attributes())
            if (attribute.Name == "Kind")
                _gun = reader.Value(attribute, typeof(GunParameters), attribute.Value, "Kind") is GunParameters kind ? Clone(kind) : null;
            else if (_gun != null)
                reader.Set(_gun, attribute.Name.LocalName, attribute, attribute.Value);
        if (_gun == null)
            reader.Wrong(element, "a gun begins with its Kind");
    }

    protected override GunParameters Make()
    {
        var name = Path[(Path.LastIndexOf('/') + 1)..];
        _gun!.Balance(GunTable.Load().Find(name) ?? throw new ContentException($"{Path}: the table of guns has no row for {name}."));
        return _gun;
    }

    private static GunParameters Clone(GunParameters kind) => EngineObject.Clone(kind);
}
