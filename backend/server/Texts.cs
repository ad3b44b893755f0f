namespace Korvanth.Zenk.Server;

/// <summary>Texts that players write. Their markup stays: the client cleans what it shows.</summary>
internal static class Texts
{
    public const int LongestChatLine = 1000;

    public static string Clean(string text, int longest, int shortest = 1)
    {
        var clean = string.Concat(text.Where(letter => !char.IsControl(letter))).Trim();
        return clean.Length >= shortest && clean.Length <= longest ? clean : throw Refused.OutOfRange;
    }
}
