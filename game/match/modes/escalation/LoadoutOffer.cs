namespace Korvanth.Vashmere.Match.Escalation;

/// <summary>Draws the sets of weapons that a player can choose from.</summary>
public static class LoadoutOffer
{
    private const int Size = 2;

    /// <summary>Draws two sets by weight. Returns all if there are no more than two.</summary>
    public static LoadoutDefinition[] Draw(IEnumerable<LoadoutDefinition> available)
    {
        var left = available.ToList();
        if (left.Count <= Size)
            return [.. left];
        var offered = new LoadoutDefinition[Size];
        for (var i = 0; i < Size; i++)
        {
            offered[i] = PickWeighted(left);
            left.Remove(offered[i]);
        }
        return offered;
    }

    public static LoadoutDefinition PickWeighted(IReadOnlyList<LoadoutDefinition> loadouts)
    {
        var left = Rand.Range(0, loadouts.Sum(loadout => loadout.Weight) + 1);
        foreach (var loadout in loadouts)
            if ((left -= loadout.Weight) <= 0)
                return loadout;
        return loadouts[^1];
    }
}
