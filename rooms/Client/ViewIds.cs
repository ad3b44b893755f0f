namespace Korvanth.Rooms.Client;

/// <summary>Creates the ids of views. It never starts again, so that two objects of one player always have different ids.</summary>
internal sealed class ViewIds
{
    public const int PerOwner = 1000;

    private int _last;

    /// <param name="owner">The id of the player. 0 for objects of the scene.</param>
    public int Next(int owner, Func<int, bool> isUsed)
    {
        for (var tries = 1; tries < PerOwner; tries++)
        {
            _last = _last % (PerOwner - 1) + 1;
            var id = owner * PerOwner + _last;
            if (!isUsed(id))
                return id;
        }
        throw new InvalidOperationException($"All {PerOwner - 1} views of owner {owner} are in use.");
    }

    public static int OwnerOf(int viewId) => viewId / PerOwner;
}
