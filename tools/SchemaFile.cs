/*
 * Builds an XML schema of the content, with descriptions taken from the comments in the C#
 * sources. ReadComments parses the sources and stores each comment under a dotted path of
 * namespace, types and name. While ContentSchema.Write runs, it calls Describe with members known
 * from reflection, and Describe looks them up under the same kind of path. PathOf and NamesOf form
 * the path from syntax and NameOf from a type, so they must agree, or comments are no longer
 * found.
 */
using System.Reflection;
using System.Text.RegularExpressions;
using System.Xml.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Korvanth.Tools;

/// <summary>Writes an XML schema of the content for editors. The descriptions are the comments in the code.</summary>
internal static partial class SchemaFile
{
    private const string File = "out/content.xsd";

    private static readonly string[] _projects = ["base", "engine", "workshop", "game"];

    public static bool Write(Studio studio, string[] words)
    {
        // The folders are relative to the working directory. The first one stands for all four.
        if (!Directory.Exists(_projects[0]))
        {
            Console.WriteLine("Run this in the folder of the repository: the comments of the code are part of the schema.");
            return false;
        }
        var comments = ReadComments();
        // Describe fills this list while the schema is written, so it is complete just after
        // Write. A member can be asked for repeatedly, hence the Distinct below.
        var silent = new List<string>();
        ContentSchema.Write(Describe).Save(File);
        Console.WriteLine($"{File}: {silent.Distinct().Count()} fields have no comment yet.");
        if (words is [var part, ..])
            foreach (
                var name in silent.Distinct().Where(name => name.Contains(part, StringComparison.Ordinal)).Order(StringComparer.Ordinal)
            )
                Console.WriteLine(name);
        return true;

        // The comment can also be on the property that returns the field, or on the class of the field's type.
        string? Describe(MemberInfo member)
        {
            // A type without a comment is not counted as silent; just its members are.
            if (member is Type type)
                return comments.GetValueOrDefault(NameOf(type));
            // Tries three places in turn. For a field "_fireRate" these are the comment on
            // "_fireRate", the one on "FireRate", and the one on the field's type.
            var (owner, name) = (NameOf(member.DeclaringType!), member.Name.TrimStart('_'));
            var comment =
                comments.GetValueOrDefault($"{owner}.{member.Name}")
                ?? comments.GetValueOrDefault($"{owner}.{char.ToUpperInvariant(name[0])}{name[1..]}")
                ?? comments.GetValueOrDefault(NameOf((member as FieldInfo)?.FieldType ?? ((PropertyInfo)member).PropertyType));
            if (comment == null)
                silent.Add($"{owner}.{member.Name}");
            return comment;
        }

        static string NameOf(Type type)
        {
            // An array is described by the type of its elements.
            type = type.GetElementType() ?? type;
            // The full name of a closed generic type also contains its arguments, which the
            // sources do not have at the declaration.
            if (type.IsGenericType)
                type = type.GetGenericTypeDefinition();
            // Reflection writes "Space.Outer`1+Inner" where PathOf writes "Space.Outer.Inner".
            // FullName is null for a type parameter, so the short name steps in.
            return TypeParameters().Replace(type.FullName ?? type.Name, "").Replace('+', '.');
        }
    }

    private static Dictionary<string, string> ReadComments()
    {
        // A field and its property can differ in their capital letters, such as "_aimingFOV" and "AimingFov".
        var found = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        // If two declarations have the same path, such as parts of a partial class, the comment
        // read last wins. A part without a comment does not erase one. Folders named obj are left
        // out, as they hold the files that the build generates.
        foreach (var project in _projects)
        foreach (var file in Directory.EnumerateFiles(project, "*.cs", SearchOption.AllDirectories))
            if (!file.Contains($"{Path.DirectorySeparatorChar}obj{Path.DirectorySeparatorChar}"))
                foreach (
                    var member in CSharpSyntaxTree
                        .ParseText(System.IO.File.ReadAllText(file))
                        .GetRoot()
                        .DescendantNodes()
                        .OfType<MemberDeclarationSyntax>()
                )
                    if ((CommentOf(member) ?? PlainCommentOf(member)) is { } comment)
                        foreach (var name in NamesOf(member))
                            found[$"{PathOf(member)}{name}"] = comment;
        return found;
    }

    /// <summary>
    /// One field declaration can name several variables, and they share its comment. Methods, enum
    /// values and other members yield no name, so their comments are dropped.
    /// </summary>
    private static IEnumerable<string> NamesOf(MemberDeclarationSyntax member) =>
        member switch
        {
            BaseTypeDeclarationSyntax type => [type.Identifier.Text],
            PropertyDeclarationSyntax property => [property.Identifier.Text],
            FieldDeclarationSyntax field => field.Declaration.Variables.Select(variable => variable.Identifier.Text),
            _ => [],
        };

    /// <summary>The namespace and the classes that contain a member, with a dot at the end.</summary>
    private static string PathOf(MemberDeclarationSyntax member) =>
        string.Concat(
            member
                .Ancestors()
                .Select(around =>
                    around switch
                    {
                        BaseNamespaceDeclarationSyntax space => space.Name + ".",
                        BaseTypeDeclarationSyntax type => type.Identifier.Text + ".",
                        _ => "",
                    }
                )
                .Reverse()
        );

    private static string? CommentOf(MemberDeclarationSyntax member)
    {
        // Documentation comments are structured trivia, while plain comments and blanks are not.
        // ToFullString keeps the slashes of the first line too, so Slashes can treat the lines
        // alike.
        var lines = member
            .GetLeadingTrivia()
            .Where(trivia => trivia.HasStructure)
            .Select(trivia => Slashes().Replace(trivia.ToFullString(), ""));
        // A comment can hold several elements side by side, and XML needs a single root, hence the
        // wrapper. Without a summary the result is null, and ReadComments tries the plain comment.
        if (XElement.Parse($"<_>{string.Concat(lines)}</_>").Element("summary") is not { } summary)
            return null;
        // An empty element such as a see reference has no text of its own, so the value of its
        // first attribute takes its place. ToArray is needed because the loop changes the tree
        // that it walks.
        foreach (var reference in summary.Descendants().Where(element => element.IsEmpty).ToArray())
            reference.ReplaceWith(reference.FirstAttribute?.Value ?? "");
        return Blanks().Replace(summary.Value, " ").Trim();
    }

    /// <summary>
    /// Returns the plain comment behind a field. A plain comment above a field is about all fields up to the next blank line.
    /// </summary>
    private static string? PlainCommentOf(MemberDeclarationSyntax member)
    {
        if (member is not FieldDeclarationSyntax || member.Parent is not TypeDeclarationSyntax type)
            return null;
        // A comment on the field's own line comes before one above it.
        var comment = PlainTextOf(member.GetTrailingTrivia());
        // Walks up from the field until it finds a comment or a blank line. With a comment above
        // A, then B, C, a blank line and D, the comment counts for A, B and C. D's leading trivia
        // begins with the blank line, so the walk ends there at once.
        for (var i = type.Members.IndexOf(member); comment == null && i >= 0; i--)
        {
            var before = type.Members[i].GetLeadingTrivia();
            comment = PlainTextOf(before);
            if (before.Any(SyntaxKind.EndOfLineTrivia))
                break;
        }
        return comment;
    }

    private static string? PlainTextOf(SyntaxTriviaList around)
    {
        // Cuts off the two slashes but keeps the blank after them, which separates the joined
        // lines: "// one" and "// two" become "one two". A comment without text counts as none.
        var lines = around.Where(trivia => trivia.IsKind(SyntaxKind.SingleLineCommentTrivia)).Select(trivia => trivia.ToString()[2..]);
        return string.Concat(lines).Trim() is { Length: > 0 } text ? text : null;
    }

    [GeneratedRegex(@"`\d+")]
    private static partial Regex TypeParameters();

    /// <summary>
    /// One piece of trivia holds all lines of a comment, so ^ must match at each line.
    /// </summary>
    [GeneratedRegex(@"^\s*///", RegexOptions.Multiline)]
    private static partial Regex Slashes();

    [GeneratedRegex(@"\s+")]
    private static partial Regex Blanks();
}
