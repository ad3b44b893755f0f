/*
 * Turns the XML of a template or scene into objects in two passes. BuildObject and BuildScene
 * create the tree with its names and places, and queue each component with its element in _toFill;
 * Fill then lets the ContentReader set the fields. Fill must come after building, because Find
 * resolves "#" references through _roots, which is complete only then. Most mistakes in the
 * content are reported through the reader's Wrong, so that reading goes on with the next element
 * or attribute.
 */
using System.Globalization;
using System.Xml.Linq;

namespace Korvanth.Engine;

/// <summary>Builds the tree of a template first and sets its fields afterwards, because they may refer to any object of the file.</summary>
internal sealed class TemplateReader
{
    private readonly ContentReader _reader;
    private readonly List<SceneObject> _roots = [];
    /// <summary>
    /// Filled in the order of the elements. A component can be in it twice if a second element
    /// meets a type that is allowed once per object; the later element is then applied on top.
    /// </summary>
    private readonly List<(Component Component, XElement Element)> _toFill = [];

    /// <summary>
    /// Components that an element has already claimed. The next element of the same type on that
    /// object takes another one or adds one.
    /// </summary>
    private readonly HashSet<Component> _written = [];
    /// <summary>
    /// Made at the first search by FromAnywhere and then kept, so objects added or renamed later
    /// are not found through it.
    /// </summary>
    private ILookup<string, Transform>? _byName;

    /// <summary>The object whose component is being read, for references with "#.".</summary>
    private SceneObject? _current;

    public TemplateReader(ContentReader reader)
    {
        _reader = reader;
        reader.Template = this;
    }

    public SceneObject BuildObject(XElement element)
    {
        var root = Build(element, null);
        _roots.Add(root);
        return root;
    }

    /// <summary>
    /// The attributes of the scene are set at once and not queued. The name is what follows the
    /// last slash: "Levels/Dock" becomes "Dock". Children that cannot be placed are left out.
    /// </summary>
    public SceneTemplate BuildScene(XElement element, string path)
    {
        var scene = new SceneTemplate { Name = path[(path.LastIndexOf('/') + 1)..] };
        foreach (var attribute in element.Attributes())
            if (_reader.Member(typeof(Surroundings), attribute, attribute.Name.LocalName) is { } member)
                _reader.Set(scene.Surroundings, member, attribute, attribute.Value);
        foreach (var child in element.Elements())
            if (Place(child, null) is { } root)
                scene.Roots.Add(root);
        _roots.AddRange(scene.Roots);
        return scene;
    }

    public void Fill()
    {
        // Nothing may be queued during this loop, since adding to a list while it is enumerated
        // makes the enumeration throw.
        foreach (var (component, element) in _toFill)
        {
            _current = component.SceneObject;
            _reader.Fill(component, element);
        }
    }

    private SceneObject? Place(XElement element, SceneObject? parent)
    {
        if (element.Name.LocalName == "Object")
            return Build(element, parent);
        if (element.Name.LocalName == "Use")
            return Use(element, parent);
        _reader.Wrong(element, $"{element.Name.LocalName} is neither an Object nor a Use");
        return null;
    }

    private SceneObject Build(XElement element, SceneObject? parent)
    {
        var made = new SceneObject(element.Attribute("Name")?.Value ?? "", new Transform());
        if (parent is not null)
            made.Transform.SetParent(parent.Transform, false);
        // Contents come before attributes, so the place is set when the components of the object
        // have already been added.
        ReadInside(made, element);
        ReadAttributes(made, element);
        return made;
    }

    private SceneObject? Use(XElement element, SceneObject? parent)
    {
        var path = element.Attribute("Template")?.Value ?? "";
        SceneObject? template = null;
        // A missing or unusable template costs only this element: it is reported, and null is
        // returned.
        try
        {
            template = Assets.Store.Template(path);
            if (template is null)
                _reader.Wrong(element, $"there is no template \"{path}\"{Assets.Store.Suggest(path, typeof(SceneObject))}");
        }
        catch (Exception failure) when (failure is FormatException or ContentException)
        {
            _reader.Wrong(element, $"the template \"{path}\" cannot be used: {failure.Message}");
        }
        if (template is null)
            return null;
        // The elements inside change the copy, not the template. Its components are not in
        // _written yet, so the first element of a type changes a copied component instead of
        // adding one.
        var copy = Cloning.CopyTree(template);
        if (parent is not null)
            copy.Transform.SetParent(parent.Transform, false);
        ReadInside(copy, element);
        ReadAttributes(copy, element);
        return copy;
    }

    // Reads a child object or a component. If it already exists, its fields are changed.
    private void ReadInside(SceneObject made, XElement element)
    {
        // "At" has its special meaning only directly inside a Use or another At; elsewhere it is
        // looked up as the name of a component type.
        foreach (var child in element.Elements())
        {
            var name = child.Name.LocalName;
            if (name is "Object" or "Use")
                Place(child, made);
            else if (name == "At" && element.Name.LocalName is "Use" or "At")
                ReadFurtherDown(made, child);
            else if (_reader.FindType(child, name, typeof(Component)) is { } type)
            {
                // The type must match exactly here. With two copied components of a type, the
                // first two elements change them, and a third calls Add. Components that were
                // added only because another needs them can be claimed in the same way.
                var component = made.Components.Find(c => c.GetType() == type && !_written.Contains(c)) ?? Add(made, type);
                _written.Add(component);
                _toFill.Add((component, child));
            }
        }
    }

    private void ReadFurtherDown(SceneObject made, XElement element)
    {
        var path = element.Attribute("Path")?.Value ?? "";
        if (made.Transform.Find(path) is not { } place)
        {
            _reader.Wrong(element, $"there is no \"{path}\" below {made.Name}");
            return;
        }
        // Both calls work on the object found, so the path of a nested At starts from there.
        ReadInside(place.SceneObject, element);
        ReadAttributes(place.SceneObject, element);
    }

    private Component Add(SceneObject made, Type type)
    {
        var kind = ComponentKind.Of(type);
        // A component of a derived class counts as well, and is returned instead of a new one.
        if (kind.IsOnePerObject && made.Components.Find(type.IsInstanceOfType) is { } there)
            return there;
        // Needed components are made first, with their own needs. Because the component itself is
        // made last, types must not need each other in a circle, or this would not end.
        foreach (var needed in kind.Needs)
            if (!made.Components.Exists(needed.IsInstanceOfType))
                Add(made, needed);
        return made.Make(type);
    }

    private void ReadAttributes(SceneObject made, XElement element)
    {
        if (element.Attributes().Any(a => CanvasRect.HasOwn(a.Name.LocalName)))
            CanvasRect.TakeOver(made.Transform);
        // Asked after the takeover, so that the accepted names are those of the transform the
        // object has by then.
        var places = made.Transform.PlaceAttributes;
        // The try is inside the loop, so one bad value does not keep the other attributes from
        // being read.
        foreach (var attribute in element.Attributes())
            try
            {
                switch (attribute.Name.LocalName)
                {
                    case "Name":
                        made.Name = attribute.Value;
                        break;
                    case "Tag":
                        made.Tag = attribute.Value;
                        break;
                    case "Layer":
                        // A leading digit means a number, as in "8"; other text is looked up as a
                        // layer name.
                        made.Layer = attribute.Value is [>= '0' and <= '9', ..]
                            ? int.Parse(attribute.Value, CultureInfo.InvariantCulture)
                            : LayerTable.Number(attribute.Value);
                        break;
                    case "Active":
                        made.SetActiveBeforeLife((bool)ContentValue.Parse(typeof(bool), attribute.Value));
                        break;
                    // These were already used to find the object. On other elements they are
                    // reported like any unknown attribute.
                    case "Template" when element.Name.LocalName == "Use":
                    case "Path" when element.Name.LocalName == "At":
                        break;
                    // Place attributes match no case and are left to the loop below.
                    case var name when !places.Contains(name):
                        _reader.Wrong(
                            attribute,
                            $"an object has no \"{name}\"{Names.Suggest(name, ["Name", "Tag", "Layer", "Active", .. places])}"
                        );
                        break;
                }
            }
            catch (FormatException failure)
            {
                _reader.Wrong(attribute, $"{attribute.Name} cannot be \"{attribute.Value}\": {failure.Message}");
            }
        // The order matters, because the meaning of a size depends on the anchors.
        foreach (var name in places)
            if (element.Attribute(name) is { } attribute)
                try
                {
                    made.Transform.SetPlace(name, attribute.Value);
                }
                catch (FormatException failure)
                {
                    _reader.Wrong(attribute, $"{name} cannot be \"{attribute.Value}\": {failure.Message}");
                }
    }

    /// <summary>
    /// Finds the target of "#A/B": an object by its path from the root, or by the end of its path if it is unique. "#." is the object
    /// itself.
    /// </summary>
    public object Find(string text, Type type)
    {
        var path = text[1..];
        // The forms with a dot depend on _current, so they work only once Fill has begun. Other
        // paths are tried from the top first, and by their end only if that finds nothing.
        var found =
            path == "." ? _current!.Transform
            : path.StartsWith("./", StringComparison.Ordinal) ? _current!.Transform.Find(path[2..])
            : FromTop(path) ?? FromAnywhere(path);
        if (found is null)
            throw new FormatException(
                $"no object of this file has that path{Names.Suggest(path[(path.LastIndexOf('/') + 1)..], All().Select(t => t.Name))}"
            );
        if (type == typeof(SceneObject))
            return found.SceneObject;
        // Takes the first component that is of the type or derived from it.
        return found.SceneObject.Components.Find(type.IsInstanceOfType) ?? throw new FormatException($"{found.Name} has no {type.Name}");
    }

    private Transform? FromTop(string path)
    {
        var cut = path.IndexOf('/');
        var first = cut < 0 ? path : path[..cut];
        // With a single root, its name may be omitted: below "Ship", both "Deck/Door" and
        // "Ship/Deck/Door" lead to the door. With several roots, the first one with the right name
        // decides, and null leaves the search to FromAnywhere.
        foreach (var root in _roots)
            if (_roots.Count == 1 && root.Transform.Find(path) is { } below)
                return Only(below);
            else if (root.Name == first)
                return cut < 0 ? root.Transform : root.Transform.Find(path[(cut + 1)..]);
        return null;
    }

    private static Transform Only(Transform found)
    {
        // Find returns one object even if siblings share its name, so such a reference is refused
        // as ambiguous.
        foreach (var sibling in found.Parent!.Children)
            if (!ReferenceEquals(sibling, found) && sibling.Name == found.Name)
                throw new FormatException($"{found.Parent.Name} has several objects called {found.Name}");
        return found;
    }

    private Transform? FromAnywhere(string path)
    {
        _byName ??= All().ToLookup(t => t.Name);
        var parts = path.Split('/');
        // Two matches are enough to know that the path is not unique, so the search stops there.
        var found = _byName[parts[^1]].Where(t => EndsWith(t, parts)).Take(2).ToArray();
        if (found.Length == 2)
            throw new FormatException("several objects of this file have that path; say more of it");
        return found.FirstOrDefault();
    }

    private static bool EndsWith(Transform? place, string[] parts)
    {
        // Compares from the last part upwards: for "Arm/Hand", the object must be called Hand and
        // its parent Arm. If the parents run out before the parts do, the path does not match.
        for (int i = parts.Length - 1; i >= 0; i--, place = place.Parent)
            if (place is null || place.Name != parts[i])
                return false;
        return true;
    }

    /// <summary>
    /// Includes inactive objects, so that references and suggestions cover them too.
    /// </summary>
    private IEnumerable<Transform> All() => _roots.SelectMany(r => r.GetComponentsInChildren<Transform>(inactive: true));
}
