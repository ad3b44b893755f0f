using System.Globalization;

namespace Korvanth.Workshop.Levels;

/// <summary>
/// What computer players and free-for-all need to know of a level. It follows from the level's text but takes seconds to find, so
/// a tool writes it into the content: <c>dotnet run --project tools -- plan NAME</c>.
/// </summary>
public sealed class Guide : DataAsset
{
    public Vector3[] Points = [];
    public Link[] Links = [];

    /// <summary>Edges that players can step off, from the upper point to the lower one. There is no way back up.</summary>
    public Link[] Drops = [];

    /// <summary>Places to appear that are out of sight.</summary>
    public Vector3[] FreeSpawns = [];

    [Items]
    public Post[] Posts = [];

    [Items]
    public Entry[] Entries = [];
}

/// <summary>One can walk straight from one point to the other.</summary>
public readonly record struct Link(int From, int To)
{
    public static Link Parse(string text) =>
        text.Split(' ') is [var from, var to]
            ? new(int.Parse(from, CultureInfo.InvariantCulture), int.Parse(to, CultureInfo.InvariantCulture))
            : throw new FormatException("expected the numbers of two points");
}

/// <summary>One of the ways by which raiders can come to a site without crossing it.</summary>
public sealed class Entry
{
    public string Site = "";
    public string Name = "";

    /// <summary>The doorway itself.</summary>
    public Vector3 At;

    /// <summary>Where raiders gather before they go in: the last place on their way that nobody at the site can see.</summary>
    public Vector3 From;
}

/// <summary>A place from which a site's entrance can be held, and where to look.</summary>
public sealed class Post
{
    public string Site = "";
    public Vector3 At;
    public float Yaw;
}
