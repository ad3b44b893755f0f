using System.Globalization;

namespace Korvanth.Workshop.Levels;

/// <summary>
/// What bots need to know about a level. It takes seconds to compute from the level's text, so a tool stores it
/// in the content: <c>dotnet run --project tools -- plan NAME</c>.
/// </summary>
public sealed class Guide : DataAsset
{
    public Vector3[] Points = [];
    public Link[] Links = [];

    /// <summary>Edges that players can step off, from the upper point to the lower one. They can't go back that way.</summary>
    public Link[] Drops = [];

    /// <summary>Spawn points that few other places can see.</summary>
    public Vector3[] FreeSpawns = [];

    [Items]
    public Post[] Posts = [];

    [Items]
    public Entry[] Entries = [];

    /// <summary>The site of each defender at first, one after the other.</summary>
    public string[] Watches = [];
}

/// <summary>Two points with a straight path between them.</summary>
public readonly record struct Link(int From, int To)
{
    public static Link Parse(string text) =>
        text.Split(' ') is [var from, var to]
            ? new(int.Parse(from, CultureInfo.InvariantCulture), int.Parse(to, CultureInfo.InvariantCulture))
            : throw new FormatException("expected the numbers of two points");
}

/// <summary>An entrance to a site that attackers can reach without crossing the site.</summary>
public sealed class Entry
{
    public string Site = "";
    public string Name = "";

    /// <summary>The position of the entrance.</summary>
    public Vector3 At;

    /// <summary>Where attackers gather before they go in: the last place on their way that is not visible from the site.</summary>
    public Vector3 From;
}

/// <summary>A place from which a player can defend an entrance of a site.</summary>
public sealed class Post
{
    public string Site = "";
    public Vector3 At;
}
