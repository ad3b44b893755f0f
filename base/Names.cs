namespace Korvanth.Base;

/// <summary>Finds the correct name for a misspelt one.</summary>
public static class Names
{
    /// <summary>Returns a suggestion for an error message, or an empty text if no name is similar.</summary>
    public static string Suggest(string wrong, IEnumerable<string> known)
    {
        var limit = Math.Max(2, wrong.Length / 3);
        var nearest = known
            .Select(k => (Name: k, Distance: Math.Min(Distance(wrong, k, limit), Distance(LastPart(wrong), LastPart(k), limit))))
            .OrderBy(k => k.Distance)
            .FirstOrDefault();
        return nearest.Name != null && nearest.Distance <= limit ? $"; did you mean \"{nearest.Name}\"?" : "";
    }

    // The end of a path is the part that people remember.
    private static string LastPart(string path) => path[(path.LastIndexOf('/') + 1)..];

    // The number of missing, additional and wrong characters. Ignores upper and lower case.
    private static int Distance(string a, string b, int limit)
    {
        if (Math.Abs(a.Length - b.Length) > limit)
            return int.MaxValue;
        var row = new int[b.Length + 1];
        for (int j = 0; j <= b.Length; j++)
            row[j] = j;
        for (int i = 1; i <= a.Length; i++)
        {
            var diagonal = row[0];
            row[0] = i;
            for (int j = 1; j <= b.Length; j++)
            {
                var change = diagonal + (char.ToLowerInvariant(a[i - 1]) == char.ToLowerInvariant(b[j - 1]) ? 0 : 1);
                diagonal = row[j];
                row[j] = Math.Min(change, Math.Min(row[j], row[j - 1]) + 1);
            }
        }
        return row[^1];
    }
}
