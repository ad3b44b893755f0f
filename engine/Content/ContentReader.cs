using System.Xml;
using System.Xml.Linq;

namespace Korvanth.Engine;

/// <summary>
/// Reads an asset. An element is an object of a class, its attributes are fields, and child elements are fields with objects, lists or long
/// texts. It collects all errors and reports them together.
/// </summary>
public sealed class ContentReader
{
    private readonly string _file;
    private readonly List<string> _mistakes = [];
    private readonly List<(IAfterLoad Made, XElement Element)> _loaded = [];

    internal ContentReader(string file) => _file = file;

    /// <summary>Finds the objects of the file for references such as "#A/B".</summary>
    internal TemplateReader? Template { get; set; }

    /// <summary>Stores an error with its position and continues.</summary>
    public void Wrong(XObject at, string what) => _mistakes.Add($"{_file}:{((IXmlLineInfo)at).LineNumber}: {what}");

    /// <summary>Sets the fields of an object from an element. Reports required ones without a value.</summary>
    public void Fill(object made, XElement element)
    {
        var type = made.GetType();
        if (made is IReadsElement itself)
            itself.Read(element, this);
        else
        {
            foreach (var attribute in element.Attributes())
                if (Member(type, attribute, attribute.Name.LocalName) is { } member)
                    Set(made, member, attribute, attribute.Value);
            Dictionary<ContentMember, List<object?>>? items = null;
            foreach (var child in element.Elements())
                ReadChild(made, type, child, ref items);
            foreach (var (member, list) in items ?? [])
                member.Set(made, List(member.Type, ItemOf(member.Type)!, list));
        }
        Finish(made, element);
    }

    /// <summary>Called when all fields of an object are set.</summary>
    internal void Finish(object made, XElement element)
    {
        foreach (var member in ContentMember.Of(made.GetType()))
            if (member.IsRequired && member.Get(made) is null or EngineObject { IsGone: true })
                Wrong(element, $"{made.GetType().Name}.{member.Name} must be set");
        if (made is IAfterLoad indexed)
            _loaded.Add((indexed, element));
    }

    /// <summary>Creates an object of the element's class, which must derive from <typeparamref name="T"/>.</summary>
    public T? Make<T>(XElement element)
        where T : class => (T?)Make(element, typeof(T));

    internal object? Make(XElement element, Type wanted)
    {
        var name = element.Name.LocalName;
        var type = name == "Item" ? wanted : FindType(element, name, wanted);
        if (type == null)
            return null;
        if (type.IsAbstract)
        {
            Wrong(element, $"an item must be named by its class, a kind of {wanted.Name}");
            return null;
        }
        var made = Activator.CreateInstance(type, nonPublic: true)!;
        Fill(made, element);
        return made;
    }

    /// <summary>
    /// Finds the class with this name that derives from <paramref name="wanted"/>. Reports an error and returns null if there is none.
    /// </summary>
    public Type? FindType(XElement element, string name, Type wanted)
    {
        try
        {
            if (ContentTypes.Find(name, wanted) is { } type)
                return type;
            Wrong(element, $"there is no {wanted.Name} called {name}{Names.Suggest(name, ContentTypes.NamesOf(wanted))}");
        }
        catch (FormatException failure)
        {
            Wrong(element, failure.Message);
        }
        return null;
    }

    /// <summary>
    /// Converts a text to a value: a simple type, an asset by its path, or an object of this file by "#A/B". Returns null after an error.
    /// </summary>
    public object? Value(XObject at, Type type, string text, string what = "")
    {
        try
        {
            if (ContentValue.IsSimple(type))
                return ContentValue.Parse(type, text);
            if (ItemOf(type) is { } item)
                return List(
                    type,
                    item,
                    [
                        .. text.Split(';', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)
                            .Select(t => Value(at, item, t, what)),
                    ]
                );
            if (text == "none")
                return null;
            if (text.StartsWith('#'))
                return Template != null
                    ? Template.Find(text, type)
                    : throw new FormatException("only objects can refer to others of their file");
            if (type.IsAssignableTo(typeof(EngineObject)) || type.IsInterface)
                return Assets.Store.Load(text, type)
                    ?? throw new FormatException($"there is no {type.Name}{Assets.Store.Suggest(text, type)}");
            throw new FormatException($"a {type.Name} is written as an element");
        }
        catch (Exception failure) when (failure is FormatException or OverflowException or InvalidCastException or ArgumentException)
        {
            Wrong(at, $"{what} cannot be \"{text}\": {failure.Message}");
            return null;
        }
    }

    internal ContentMember? Member(Type type, XObject at, string name)
    {
        if (ContentMember.Find(type, name) is { } member)
            return member;
        Wrong(at, $"{type.Name} has no field \"{name}\"{Names.Suggest(name, ContentMember.Of(type).Select(m => m.Name))}");
        return null;
    }

    /// <summary>Sets a field from a text.</summary>
    public void Set(object made, string name, XObject at, string text)
    {
        if (Member(made.GetType(), at, name) is { } member)
            Set(made, member, at, text);
    }

    internal void Set(object made, ContentMember member, XObject at, string text)
    {
        var before = _mistakes.Count;
        var value = Value(at, member.Type, text, $"{made.GetType().Name}.{member.Name}");
        if (_mistakes.Count > before)
            return;
        try
        {
            member.Set(made, value);
        }
        catch (Exception failure)
        {
            Wrong(at, $"{made.GetType().Name}.{member.Name} cannot be \"{text}\": {(failure.InnerException ?? failure).Message}");
        }
    }

    private void ReadChild(object made, Type type, XElement child, ref Dictionary<ContentMember, List<object?>>? items)
    {
        var name = child.Name.LocalName;
        var member = ContentMember.Find(type, name);
        if (member == null)
        {
            if (!AddItem(type, child, items ??= []))
                Member(type, child, name);
        }
        else if (!child.HasElements && !child.HasAttributes && (ContentValue.IsSimple(member.Type) || child.Value.Length > 0))
            Set(made, member, child, Flow(child.Value));
        else if (ItemOf(member.Type) is { } item)
            member.Set(made, List(member.Type, item, [.. child.Elements().Select(e => ReadItem(e, item))]));
        else if (ContentValue.IsSimple(member.Type) || member.Type.IsAssignableTo(typeof(EngineObject)))
            Wrong(child, $"{type.Name}.{name} is written as text, not with fields of its own");
        else
            member.Set(made, ReadRecord(member.Get(made), member.Type, child));
    }

    // For a derived type, its class is a child element: <_step><Wait Seconds="1"/></_step>.
    private object? ReadRecord(object? record, Type type, XElement element)
    {
        if (
            !element.HasAttributes
            && element.Elements().Take(2).ToArray() is [var only]
            && ContentMember.Find(type, only.Name.LocalName) == null
        )
            return Make(only, type);
        if (record == null && type.IsAbstract)
        {
            Wrong(element, $"{element.Name} needs an element that names a kind of {type.Name}");
            return null;
        }
        record ??= Activator.CreateInstance(type, nonPublic: true)!;
        Fill(record, element);
        return record;
    }

    private object? ReadItem(XElement element, Type item) =>
        !element.HasElements && !element.HasAttributes && (ContentValue.IsSimple(item) || element.Value.Length > 0)
            ? Value(element, item, Flow(element.Value), element.Parent!.Name.LocalName)
            : Make(element, item);

    private bool AddItem(Type type, XElement child, Dictionary<ContentMember, List<object?>> items)
    {
        foreach (var member in ContentMember.Of(type))
            if (member.TakesItems && ItemOf(member.Type) is { } item && ContentTypes.Find(child.Name.LocalName, item) != null)
            {
                if (!items.TryGetValue(member, out var list))
                    items[member] = list = [];
                list.Add(Make(child, item));
                return true;
            }
        return false;
    }

    /// <summary>The type of the items if the type is an array or a list.</summary>
    internal static Type? ItemOf(Type type) =>
        type.IsArray ? type.GetElementType()
        : type.IsGenericType && type.GetGenericArguments() is [var item] && type.IsAssignableFrom(typeof(List<>).MakeGenericType(item))
            ? item
        : null;

    private static object List(Type type, Type item, List<object?> items)
    {
        var array = Array.CreateInstance(item, items.Count);
        for (int i = 0; i < items.Count; i++)
            if (items[i] != null)
                array.SetValue(items[i], i);
        return type.IsArray ? array : Activator.CreateInstance(typeof(List<>).MakeGenericType(item), array)!;
    }

    // Removes the line breaks and indentation of a long text.
    private static string Flow(string text) =>
        text.Contains('\n') ? string.Join(' ', text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries)) : text;

    /// <summary>Notifies all created objects, or throws an exception with all errors.</summary>
    internal void End()
    {
        if (_mistakes.Count == 0)
            foreach (var (made, element) in _loaded)
                try
                {
                    made.AfterLoad();
                }
                catch (Exception failure)
                {
                    Wrong(element, $"{made.GetType().Name}: {failure.Message}");
                }
        if (_mistakes.Count > 0)
            throw new ContentException(string.Join('\n', _mistakes));
    }
}
