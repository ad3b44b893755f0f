/*
 * Turns a search text into a list of conditions that must all hold for a room. Parse reads
 * condition, AND, condition in turn, with patterns that must match exactly where the last one
 * ended, and gives up at the first misfit. Accepts then tests the list against a room's
 * properties, so one parsed filter serves many rooms.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Korvanth.Rooms.Server;

/// <summary>The conditions for searching rooms. Only a few forms are allowed, and the text is never executed.</summary>
internal sealed partial class LobbyFilter
{
    private const int MaxLength = 1024;

    private readonly List<Condition> _conditions = [];

    /// <summary>Returns null for an invalid filter. An empty one matches every room.</summary>
    public static LobbyFilter? Parse(string? text)
    {
        var filter = new LobbyFilter();
        if (string.IsNullOrWhiteSpace(text))
            return filter;
        if (text.Length > MaxLength)
            return null;
        var at = 0;
        // Succeeds only behind a condition, so a text that stops after AND is invalid.
        while (true)
        {
            if (OneCondition().Match(text, at) is not { Success: true } match)
                return null;
            filter._conditions.Add(Condition.Of(match));
            at += match.Length;
            if (at == text.Length)
                return filter;
            if (And().Match(text, at) is not { Success: true } and)
                return null;
            at += and.Length;
        }
    }

    /// <summary>
    /// A property that is not among the lobby keys fails, even if its value fits.
    /// </summary>
    public bool Accepts(Hashtable properties, string[] lobbyKeys) =>
        _conditions.TrueForAll(condition => lobbyKeys.Contains(condition.Key) && condition.Holds(properties[condition.Key]));

    /// <summary>
    /// Trailing spaces belong to the condition, so AND must follow at once. Nine digits always fit
    /// an int; a tenth is left over and makes the filter invalid.
    /// </summary>
    [GeneratedRegex(
        """\G\s*(?<key>[A-Za-z_][A-Za-z0-9_]*)\s*(?:(?<op>=|<=)\s*(?<value>"[^"']*"|'[^"']*'|-?\d{1,9})|(?i:IN)\s*\(\s*(?<list>(?:"[^"']*"|'[^"']*')(?:\s*,\s*(?:"[^"']*"|'[^"']*'))*)\s*\))\s*""",
        RegexOptions.CultureInvariant,
        matchTimeoutMilliseconds: 50
    )]
    private static partial Regex OneCondition();

    [GeneratedRegex(@"\GAND\b", RegexOptions.CultureInvariant | RegexOptions.IgnoreCase)]
    private static partial Regex And();

    [GeneratedRegex("""["']([^"']*)["']""", RegexOptions.CultureInvariant)]
    private static partial Regex Quoted();

    private sealed record Condition(string Key, string[]? Texts, int Number, bool IsUpperBound)
    {
        /// <summary>
        /// The full type name is needed because Match alone would mean the namespace
        /// Korvanth.Rooms.Match.
        /// </summary>
        public static Condition Of(System.Text.RegularExpressions.Match match)
        {
            var key = match.Groups["key"].Value;
            var text = match.Groups["list"].Success ? match.Groups["list"].Value : match.Groups["value"].Value;
            var isUpperBound = match.Groups["op"].Value == "<=";
            return text[0] is '"' or '\''
                ? new(key, [.. Quoted().Matches(text).Select(quoted => quoted.Groups[1].Value)], 0, isUpperBound)
                : new(key, null, int.Parse(text, CultureInfo.InvariantCulture), isUpperBound);
        }

        public bool Holds(object? value)
        {
            // Texts have no order here: <= with a text never holds.
            if (Texts != null)
                return !IsUpperBound && value is string text && Texts.Contains(text);
            int? number = value switch
            {
                byte b => b,
                short s => s,
                int i => i,
                _ => null,
            };
            // A missing value or one of another type is null, and both comparisons with null are
            // false.
            return IsUpperBound ? number <= Number : number == Number;
        }
    }
}
