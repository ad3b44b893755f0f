/*
 * Turns items.csv and weapons.csv, passed to the compiler as additional files, into the
 * enumerations InventoryId and WeaponId. For each table, ReadRows cuts the text into numbers and
 * names, ReportTaken reports numbers used twice, and Write joins the prepared start of the
 * enumeration with one line per row. A table that is not among the additional files produces no
 * enumeration.
 */
using System.Text;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Text;

namespace Korvanth.Analyzers;

/// <summary>Generates the enumerations of items and weapons from their tables, so that code and content use the same numbers.</summary>
[Generator]
public sealed class TableIds : IIncrementalGenerator
{
    private static readonly DiagnosticDescriptor _taken = new(
        "KV5",
        "Each number of a table belongs to one thing",
        "{0} cannot have the number {1}, which belongs to {2}",
        "Content",
        DiagnosticSeverity.Error,
        true
    );

    /// <summary>
    /// Each text is the open start of an enumeration, which Write completes and closes. The blank
    /// line at its end keeps a line break after the last line, so the first row starts on a line of
    /// its own. WeaponId is a byte, so a number above 255 in weapons.csv does not compile.
    /// </summary>
    private static readonly (string Table, string Code)[] _enumerations =
    [
        (
            "items.csv",
            """
            /// <summary>
            /// Every item that a player can own. The range of the number shows the kind of item. A skin with a kill counter has the number
            /// of the plain skin plus a million.
            /// </summary>
            public enum InventoryId
            {
                None = 0,

            """
        ),
        (
            "weapons.csv",
            """
            /// <summary>
            /// Everything that a player can carry. Messages and the ids of skins contain these numbers, and their range shows the kind of
            /// weapon.
            /// </summary>
            public enum WeaponId : byte
            {

            """
        ),
    ];

    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        // The path and text are passed on as plain values that compare by content, so an unchanged
        // table doesn't run the output again. A file that cannot be read becomes an empty text and
        // has no rows.
        foreach (var (table, code) in _enumerations)
            context.RegisterSourceOutput(
                context
                    .AdditionalTextsProvider.Where(file => Path.GetFileName(file.Path) == table)
                    .Select((file, ct) => (file.Path, Text: $"{file.GetText(ct)}")),
                (output, file) =>
                {
                    // The first line is taken as the header, and lines without a comma are
                    // skipped. Rows keep their index in the whole file, which ReportTaken needs
                    // for the location.
                    var rows = ReadRows(file.Text);
                    ReportTaken(output, file.Path, rows);
                    // The source is added even after errors, so code that uses the names doesn't
                    // fail as well.
                    output.AddSource(table + ".g.cs", Write(code, rows));
                }
            );
    }

    /// <summary>The first two columns of the table are the number and the name.</summary>
    private static (int Line, string Number, string Name)[] ReadRows(string table) =>
        [
            .. table
                .Split('\n')
                .Select((text, line) => (line, Cells: text.TrimEnd('\r').Split(',')))
                .Where(row => row.line > 0 && row.Cells.Length > 1)
                .Select(row => (row.line, row.Cells[0], row.Cells[1])),
        ];

    /// <summary>
    /// C# allows two names with one value, so the compiler would accept a number that is used
    /// twice.
    /// </summary>
    private static void ReportTaken(SourceProductionContext output, string file, (int Line, string Number, string Name)[] rows)
    {
        // The first row keeps the number and each later one is reported. With the rows "7,Knife"
        // and "7,Axe", Axe cannot have the number 7, which belongs to Knife. Numbers are compared
        // as text.
        foreach (var same in rows.GroupBy(row => row.Number))
        foreach (var (line, number, name) in same.Skip(1))
        {
            // Positions count from zero, as do the indexes from ReadRows, so index 1 is the second
            // line of the file.
            var place = new LinePosition(line, 0);
            output.ReportDiagnostic(
                Diagnostic.Create(_taken, Location.Create(file, default, new(place, place)), name, number, same.First().Name)
            );
        }
    }

    private static string Write(string start, (int Line, string Number, string Name)[] rows)
    {
        var code = new StringBuilder("namespace Korvanth.Vashmere.Weapons;\n\n").Append(start);
        // Cells are written unchanged, so each name must be a valid identifier and each number a
        // valid constant.
        foreach (var (_, number, name) in rows)
            code.Append($"    {name} = {number},\n");
        return code.Append("}\n").ToString();
    }
}
