namespace Korvanth.Zenk.Server;

/// <summary>Checks texts of players. Formatting tags are kept, because the client removes them.</summary>
internal static class TextRules
{
    public static string Clean(string text, int longest, int shortest = 1)
    {
        var clean = string.Concat(text.EnumerateRunes().Where(TextLimits.IsVisible)).Trim();
        return clean.Length >= shortest && clean.Length <= longest ? clean : throw Refused.OutOfRange;
    }

    public static string CleanPlayerName(string name) =>
        Clean(name, TextLimits.PlayerName) is var clean && TextLimits.IsReadable(clean) ? clean : throw Refused.OutOfRange;
}
