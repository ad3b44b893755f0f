namespace Korvanth.Rooms.Client;

/// <summary>Gives out ids for views. It counts on over rooms and lives, so that two successive objects of one player always differ.</summary>
internal sealed class ViewIds
{
    public const int PerOwner = 1000;

    private int _last;

    /// <param name="owner">A player's number; 0 for the scene.</param>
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
