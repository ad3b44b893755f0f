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

    /// <summary>Places to appear that are out of sight.</summary>
    public Vector3[] FreeSpawns = [];

    [Items]
    public Post[] Posts = [];
}

/// <summary>One can walk straight from one point to the other.</summary>
public readonly record struct Link(int From, int To)
{
    public static Link Parse(string text) =>
        text.Split(' ') is [var from, var to]
            ? new(int.Parse(from, CultureInfo.InvariantCulture), int.Parse(to, CultureInfo.InvariantCulture))
            : throw new FormatException("expected the numbers of two points");
}

/// <summary>A place from which a site's entrance can be held, and where to look.</summary>
public sealed class Post
{
    public string Site = "";
    public Vector3 At;
    public float Yaw;
}
