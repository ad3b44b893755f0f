namespace Korvanth.Workshop.Items.Figures;

/// <summary>
/// A flat picture written as text on a grid from -50 to 50 (y down). Layers are parted by ';', each is a colour and
/// shapes joined by '+': O x y r; E x y rx ry [turn]; B x y w h r [turn]; P polygon; Q smooth closed curve;
/// L width points; S the same, smooth; T height x y WORD. '*' mirrors, '@n' repeats round the middle.
/// Colours: a to f from the recipe, k ink, w white, m metal; capitals get an ink outline; '-' darker, '+' lighter.
/// "=name x y size" takes another figure in, with an m behind it cast in metal.
/// </summary>
public sealed class Figure
{
    private static readonly IReadOnlyDictionary<string, string> _texts = NamedLines.Read("Items/figures.txt");
    private static readonly Shared<string, Figure> _made = new(name => new(TextOf(name)));

    public Figure(string text) => Layers = [.. FigureReader.Read(text)];

    internal IReadOnlyList<FigureLayer> Layers { get; }

    public static Figure Get(string name) => _made[name];

    /// <summary>Fills the gaps of a figure: its emblem, which is another figure, and its word. Long words get smaller letters.</summary>
    public static Figure Fill(string name, string emblem, string word) =>
        new(TextOf(name).Replace("{emblem}", emblem).Replace("{text}", word).Replace("{height}", word.Length > LongWord ? "6.6" : "9"));

    private const int LongWord = 7;

    private static string TextOf(string name) =>
        _texts.TryGetValue(name, out var text) ? text : throw new ArgumentException($"There is no figure called {name}.");
}
