using System.Text;

namespace Korvanth.Vashmere.Tools;

/// <summary>Lists watched values on the screen, each with its first and its current value. Changed values are red.</summary>
public sealed class ValuesChecker : Component
{
    private static readonly PerApp<ValuesChecker?> _instance = new();

    [Field]
    private Label text = null!;

    private readonly Dictionary<string, (string First, Func<object?> Read)> _values = [];
    private readonly StringBuilder _lines = new();

    private static ValuesChecker Instance =>
        _instance.Value.IfAlive() ?? (_instance.Value = Clone(ResourceLoader.Load<ValuesChecker>("UI/TestUtility")));

    /// <summary>Watches a value. If the name is already in use, its first value is kept.</summary>
    public static void Watch(string name, Func<object?> reader)
    {
        var values = Instance._values;
        values[name] = (values.TryGetValue(name, out var known) ? known.First : $"{reader()}", reader);
    }

    public static void SetText(string text) => Instance.text.Text = text;

    public static void Clear() => Instance._values.Clear();

    protected override void OnCreated()
    {
        SceneObject.KeepAcrossScenes();
        Scenes.Unloaded += OnUnloaded;
    }

    protected override void OnDestroyed() => Scenes.Unloaded -= OnUnloaded;

    /// <summary>The values of a level end with it.</summary>
    private void OnUnloaded(Scene scene)
    {
        if (scene.Path.Contains("Levels", StringComparison.Ordinal))
            _values.Clear();
    }

    protected override void OnFrame()
    {
        _lines.Clear();
        foreach (var (name, (first, read)) in _values)
        {
            var now = $"{read()}";
            var line = $" {name}: ({first}:{now})";
            _lines.Append(first == now ? $" {line}" : $" <color=#FF0000>{line}</color>").Append("\r\n");
        }
        text.Text = _lines.ToString();
    }
}
