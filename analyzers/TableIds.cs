using System.Text;
using Microsoft.CodeAnalysis;

namespace Korvanth.Analyzers;

/// <summary>Generates the enumerations of items and weapons from their tables, so that code and content use the same numbers.</summary>
[Generator]
public sealed class TableIds : IIncrementalGenerator
{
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
        foreach (var (table, code) in _enumerations)
            context.RegisterSourceOutput(
                context
                    .AdditionalTextsProvider.Where(file => Path.GetFileName(file.Path) == table)
                    .Select((file, ct) => $"{file.GetText(ct)}"),
                (output, text) => output.AddSource(table + ".g.cs", Write(code, text))
            );
    }

    /// <summary>The first two columns of the table are the number and the name.</summary>
    private static string Write(string start, string table)
    {
        var code = new StringBuilder("namespace Korvanth.Vashmere.Weapons;\n\n").Append(start);
        foreach (var row in table.Split(['\r', '\n'], StringSplitOptions.RemoveEmptyEntries).Skip(1).Select(line => line.Split(',')))
            code.Append($"    {row[1]} = {row[0]},\n");
        return code.Append("}\n").ToString();
    }
}
