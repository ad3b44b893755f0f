/*
 * Read loads an embedded CSV resource, takes its first line as the column names and wraps each
 * later line in a Line, which finds its cells by column name through the table's index.
 */
using System.Globalization;

namespace Korvanth.Zenk.Server.Tables;

/// <summary>A table of content/tables/. The game reads the same files. Cells contain no commas.</summary>
internal sealed class Table
{
    private readonly Dictionary<string, int> _columns;

    private Table(string[] lines)
    {
        _columns = lines[0].Split(',').Select((name, i) => (name, i)).ToDictionary(column => column.name, column => column.i);
        Lines = [.. lines.Skip(1).Select(line => new Line(this, line.Split(',')))];
    }

    public IReadOnlyList<Line> Lines { get; }

    public static Table Read(string name)
    {
        using var file = new StreamReader(typeof(Table).Assembly.GetManifestResourceStream(name + ".csv")!);
        // Trimming also drops the carriage return of Windows line ends, which would otherwise
        // stick to the last column's name.
        return new Table(file.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries));
    }

    internal readonly struct Line(Table table, string[] cells)
    {
        public string this[string column] => cells[table._columns[column]];

        /// <summary>
        /// An empty cell counts as 0. Other text that is not an integer throws.
        /// </summary>
        public int Int(string column) => this[column] is { Length: > 0 } text ? int.Parse(text, CultureInfo.InvariantCulture) : 0;

        public int[] Ints(string column) =>
            [
                .. this[column]
                    .Split(' ', StringSplitOptions.RemoveEmptyEntries)
                    .Select(text => int.Parse(text, CultureInfo.InvariantCulture)),
            ];
    }
}
