namespace Korvanth.Vashmere.Match.Escalation;

/// <summary>Chooses the sets of weapons that are offered to a player.</summary>
public static class LoadoutOffer
{
    private const int Size = 2;

    /// <summary>Returns two random sets by their weights, or fewer if there are no more.</summary>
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
