/*
 * Builds an XML schema by reflection over the content classes, so that editors offer the members
 * and class names that ContentReader looks up. The private Write adds the global elements and
 * seeds the types of scenes and object trees. References to classes go through TypeOf or InsideOf,
 * which reserve a name in _types and queue the description in _rest. Write then empties this
 * queue, which grows while it runs, and adds the finished types last. HoldsAttribute supplies the
 * children of classes that read their own element, since their members do not show them.
 */
using System.Reflection;
using System.Xml.Linq;

namespace Korvanth.Engine;

/// <summary>Describes the content of an element that reads itself, for the XML schema.</summary>
/// <param name="items">The child elements are named after the classes that derive from this type.</param>
[AttributeUsage(AttributeTargets.Class)]
public sealed class HoldsAttribute(Type items) : Attribute
{
    public Type Items => items;
}

/// <summary>
/// Creates an XML schema for the content, with which editors complete elements and attributes and show their meaning. The reader itself is
/// stricter: it also checks paths, references and texts.
/// </summary>
/// <param name="describe">Returns the comment of a class, field or property. Null for none.</param>
public sealed class ContentSchema(Func<MemberInfo, string?> describe)
{
    private static readonly XNamespace _xs = "http://www.w3.org/2001/XMLSchema";

    /// <summary>
    /// Schema types by name. A null value reserves the name while its description waits in _rest.
    /// </summary>
    private readonly Dictionary<string, XElement> _types = [];
    /// <summary>
    /// Descriptions still to be written. Queuing them instead of nesting the calls lets classes
    /// refer to each other in a circle.
    /// </summary>
    private readonly Queue<Action> _rest = [];

    /// <summary>
    /// The tables fill up during a single pass, so each call works on a new instance.
    /// </summary>
    public static XDocument Write(Func<MemberInfo, string?> describe) => new ContentSchema(describe).Write();

    private XDocument Write()
    {
        // The prefix must be declared here because type names such as "xs:string" are plain text
        // in attribute values, and LINQ to XML does not bind prefixes inside them.
        var schema = new XElement(_xs + "schema", new XAttribute(XNamespace.Xmlns + "xs", _xs));
        // Kept as an array because the elements are added to the schema and their names are read
        // again for "Assets".
        var assets = AssetElements().ToArray();
        schema.Add(assets);
        schema.Add(Element("Object", "Object", "A scene object with its components, and the objects below it."));
        schema.Add(Element("Scene", "Scene", "Objects that are loaded together, and what surrounds them."));
        schema.Add(Element("Assets", "Assets", "Several small assets in one file, each with its Path."));
        // These types are built by hand because an object's element mixes components, child
        // objects and placement, which are not members of one class. They must exist before the
        // queue is emptied, since building them queues the component types.
        _types["Object"] = Tree("Object", AssetPath());
        _types["Use"] = Tree("Use", Attribute("Template", "xs:string", "The file that is copied here."));
        _types["At"] = Tree("At", Attribute("Path", "xs:string", "The object below the copy that is changed."));
        _types["Scene"] = Complex("Scene", [Element("Object", "Object"), Element("Use", "Use")], Fields(typeof(Surroundings)));
        // The children refer to the global elements by name, so an asset has the same form in a
        // collection as in a file of its own.
        _types["Assets"] = Complex(
            "Assets",
            assets
                .Append(Element("Object", "Object"))
                .Select(e => new XElement(_xs + "element", new XAttribute("ref", e.Attribute("name")!.Value))),
            []
        );
        // A description can queue others, so this runs until none is left. It ends because a name
        // is queued only when it is first reserved. Stopping early would leave null entries, which
        // LINQ to XML skips silently, and references to them would lead nowhere.
        while (_rest.TryDequeue(out var write))
            write();
        // Sorted so that the order does not depend on which type was reached first.
        schema.Add(_types.OrderBy(t => t.Key, StringComparer.Ordinal).Select(t => t.Value));
        return new XDocument(schema);
    }

    private IEnumerable<XElement> AssetElements()
    {
        // The element is named after the recipe class without its last six characters:
        // "DoorRecipe" gives "Door". Recipe classes therefore need names that end in "Recipe".
        var recipes = ContentTypes.Of(typeof(IRecipe)).Select(type => (Name: type.Name[..^"Recipe".Length], Type: type)).ToArray();
        // Recipes come first and displace an engine class of the same name, so the element offers
        // the recipe's fields. Global element names must be unique in a schema.
        return recipes
            .Concat(
                ContentTypes
                    .Of(typeof(EngineObject))
                    .Where(type => IsAsset(type) && Array.TrueForAll(recipes, recipe => recipe.Name != type.Name))
                    .Select(type => (type.Name, Type: type))
            )
            .DistinctBy(asset => asset.Name)
            .Select(asset => Element(asset.Name, TypeOf(asset.Type), describe(asset.Type)));
    }

    /// <summary>An object or a part of a template's copy, with its components and child objects.</summary>
    private XElement Tree(string name, params XElement[] more) =>
        Complex(
            name,
            [
                Element("Object", "Object"),
                Element("Use", "Use"),
                .. name == "Object" ? Array.Empty<XElement>() : [Element("At", "At")],
                .. ElementsOf(typeof(Component)),
            ],
            [
                .. more,
                .. new[] { "Name", "Tag", "Layer" }
                    .Concat(new Transform().PlaceAttributes)
                    .Concat(new CanvasRect().PlaceAttributes)
                    .Distinct()
                    .Select(attribute => Attribute(attribute, "xs:string")),
                Attribute("Active", "Switch"),
            ]
        );

    /// <summary>
    /// Returns one element for each class that derives from this type. If two have the same name, the end of the namespace is added.
    /// </summary>
    private IEnumerable<XElement> ElementsOf(Type kind) =>
        ContentTypes
            .Of(kind)
            .GroupBy(type => type.Name)
            .SelectMany(group =>
                group.Count() == 1 ? group.Select(type => (type.Name, Type: type)) : group.SelectMany(type => LongNames(type, group))
            )
            .Select(found => Element(found.Name, TypeOf(found.Type), describe(found.Type)));

    /// <summary>
    /// Yields each ending of the full name that no rival shares, from two parts upwards. For
    /// A.B.Door and A.C.Door, the first type gets "B.Door" and "A.B.Door". The bare "Door" is left
    /// out because it fits both.
    /// </summary>
    private static IEnumerable<(string Name, Type Type)> LongNames(Type type, IEnumerable<Type> rivals)
    {
        var parts = type.FullName!.Replace('+', '.').Split('.');
        for (var count = 2; count <= parts.Length; count++)
        {
            var name = string.Join('.', parts[^count..]);
            // The dots in front make whole parts match: "B.Door" is not an ending of "A.AB.Door".
            if (rivals.All(rival => rival == type || !$".{rival.FullName}".EndsWith("." + name, StringComparison.Ordinal)))
                yield return (name, type);
        }
    }

    private string TypeOf(Type type)
    {
        var name = NameOf(type);
        // The name is reserved before the class is described. A class that contains itself finds
        // it taken and just refers to it.
        if (_types.TryAdd(name, null!))
            _rest.Enqueue(() => _types[name] = Describe(type, name));
        return name;
    }

    /// <summary>
    /// Makes a name that XML allows, without the "+" of nested classes or the "`1" of generic ones:
    /// float[] becomes "System.Single-list", and List&lt;float&gt; becomes "List-System.Single".
    /// </summary>
    private static string NameOf(Type type) =>
        type.IsGenericType ? $"{type.Name[..^2]}-{string.Join('-', type.GetGenericArguments().Select(NameOf))}"
        : type.IsArray ? NameOf(type.GetElementType()!) + "-list"
        : (type.FullName ?? type.Name).Replace('+', '.');

    private XElement Describe(Type type, string name)
    {
        // Such a class interprets its element itself, so its members say nothing reliable about
        // the format. Attributes are left unchecked, and so are children unless HoldsAttribute
        // names their base type.
        if (type.IsAssignableTo(typeof(IReadsElement)))
            return Complex(
                name,
                type.GetCustomAttribute<HoldsAttribute>() is { } holds
                    ? ElementsOf(holds.Items)
                    : [new XElement(_xs + "any", new XAttribute("processContents", "skip"))],
                [new XElement(_xs + "anyAttribute", new XAttribute("processContents", "skip"))]
            );
        // A field can be written as a child element or as an attribute, so it appears here and
        // again in Fields. Items of a TakesItems member can also stand directly in the element.
        // Fields are listed first because Complex keeps the first of equal names, just as the
        // reader tries fields before items.
        var children = ContentMember.Of(type).Select(member => Element(member.Name, InsideOf(member.Type), describe(member.Info))).ToList();
        foreach (var member in ContentMember.Of(type))
            if (member.TakesItems && ContentReader.ItemOf(member.Type) is { } item)
                children.AddRange(ElementsOf(item));
        // Path is not a field: ContentFolder removes it from an asset in a collection before the
        // reader sees the element.
        return Complex(name, children, [.. Fields(type), .. IsAsset(type) ? [AssetPath()] : Array.Empty<XElement>()]);
    }

    private XElement AssetPath() => Attribute("Path", "xs:string", "Where an asset is found that shares its file with others.");

    /// <summary>
    /// Components and scene objects are left out because they are written within "Object" trees,
    /// which Write adds itself.
    /// </summary>
    private static bool IsAsset(Type type) =>
        type.IsAssignableTo(typeof(IRecipe))
        || type.IsAssignableTo(typeof(EngineObject)) && !type.IsAssignableTo(typeof(Component)) && type != typeof(SceneObject);

    /// <summary>The content of a field's element: a text, a list or an object.</summary>
    private string InsideOf(Type type)
    {
        // A list holds "Item" elements or elements named by class. Named after the item type, so
        // an array and a List of the same type share one description.
        if (ContentReader.ItemOf(type) is { } item)
        {
            var name = NameOf(item) + "-items";
            if (_types.TryAdd(name, null!))
                _rest.Enqueue(() => _types[name] = Complex(name, [Element("Item", InsideOf(item)), .. Kinds(item)], []));
            return name;
        }
        // Engine objects are given by path or reference, so their element holds text and no
        // fields.
        if (ContentValue.IsSimple(type) || type.IsAssignableTo(typeof(EngineObject)) || type == typeof(object))
            return "xs:string";
        var kinds = NameOf(type) + "-kinds";
        // A concrete class without derived ones needs no choice of class, so its fields stand
        // directly in the element.
        if (!type.IsAbstract && !Kinds(type).Any())
            return TypeOf(type);
        // The element may name a derived class as its child or set the declared type's own fields,
        // the two forms that ReadRecord accepts.
        if (_types.TryAdd(kinds, null!))
            _rest.Enqueue(() =>
                _types[kinds] = Complex(
                    kinds,
                    [.. Kinds(type), .. ContentMember.Of(type).Select(member => Element(member.Name, InsideOf(member.Type)))],
                    Fields(type)
                )
            );
        return kinds;
    }

    /// <summary>
    /// The condition ignores the single element, so the list is kept or dropped as a whole. A
    /// concrete class that is its own only kind gives nothing, but with one derived class both are
    /// offered.
    /// </summary>
    private IEnumerable<XElement> Kinds(Type type) =>
        ContentValue.IsSimple(type) || type.IsAssignableTo(typeof(EngineObject)) || type == typeof(object)
            ? []
            : ElementsOf(type).Where(_ => type.IsAbstract || type.IsInterface || ContentTypes.Of(type).Any(kind => kind != type));

    private IEnumerable<XElement> Fields(Type type) =>
        ContentMember
            .Of(type)
            .DistinctBy(member => member.Name)
            .Select(member => Attribute(member.Name, TextOf(member.Type), describe(member.Info)));

    /// <summary>The type of an attribute's value.</summary>
    private string TextOf(Type type)
    {
        // A bool? is written like a bool.
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(bool))
            return "Switch";
        if (type == typeof(float))
            return "xs:float";
        // Whole numbers, lists such as "1;2;3" and asset paths also count as plain text here. The
        // reader checks them.
        if (!type.IsEnum)
            return "xs:string";
        // Several names can be combined with commas.
        var name = NameOf(type);
        // The union with xs:string accepts any text, so the names serve as suggestions and "A, B"
        // stays valid. The type refers to no other, so it is written at once without the queue; a
        // repeat replaces it with an equal one.
        _types[name] = new XElement(
            _xs + "simpleType",
            new XAttribute("name", name),
            new XElement(
                _xs + "union",
                new XAttribute("memberTypes", "xs:string"),
                new XElement(
                    _xs + "simpleType",
                    new XElement(
                        _xs + "restriction",
                        new XAttribute("base", "xs:string"),
                        Enum.GetNames(type).Select(value => new XElement(_xs + "enumeration", new XAttribute("value", value)))
                    )
                )
            )
        );
        return name;
    }

    private XElement Element(string name, string type, string? comment = null) =>
        new(_xs + "element", new XAttribute("name", name), new XAttribute("type", type), Comment(comment));

    private XElement Attribute(string name, string type, string? comment = null)
    {
        // The type is created when an attribute first needs it. It is a restriction without a
        // union, so an editor marks anything but "true" and "false".
        if (type == "Switch")
            _types[type] = new XElement(
                _xs + "simpleType",
                new XAttribute("name", type),
                new XElement(
                    _xs + "restriction",
                    new XAttribute("base", "xs:string"),
                    new XElement(_xs + "enumeration", new XAttribute("value", "true")),
                    new XElement(_xs + "enumeration", new XAttribute("value", "false"))
                )
            );
        return new(_xs + "attribute", new XAttribute("name", name), new XAttribute("type", type), Comment(comment));
    }

    /// <summary>
    /// Null is fine as content: LINQ to XML ignores it, and the element gets no annotation.
    /// </summary>
    private static XElement? Comment(string? text) =>
        text == null ? null : new XElement(_xs + "annotation", new XElement(_xs + "documentation", text));

    /// <summary>The children can be in any order and number.</summary>
    private static XElement Complex(string name, IEnumerable<XElement> children, IEnumerable<XElement> attributes) =>
        new(
            _xs + "complexType",
            new XAttribute("name", name),
            new XAttribute("mixed", "true"),
            new XElement(
                _xs + "choice",
                new XAttribute("minOccurs", 0),
                new XAttribute("maxOccurs", "unbounded"),
                children.DistinctBy(child => (child.Attribute("name") ?? child.Attribute("ref"))?.Value)
            ),
            attributes.DistinctBy(attribute => attribute.Attribute("name")?.Value)
        );
}
