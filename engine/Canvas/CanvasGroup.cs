namespace Korvanth.Engine;

/// <summary>Fades a whole tree, and takes it away from the pointer.</summary>
[OnePerObject]
public sealed class CanvasGroup : CanvasPart
{
    /// <summary>Multiplies downwards. Where the result is 0, nothing takes the pointer.</summary>
    public float Alpha = 1;

    /// <summary>False: buttons, fields and all their kin below show as disabled.</summary>
    public bool Interactable = true;

    /// <summary>False: the pointer goes through all below.</summary>
    public bool BlocksPointer = true;

    /// <summary>What groups above say does not count here.</summary>
    public bool IgnoreParents;

    /// <summary>What the groups from here up to the root say together.</summary>
    internal static (float Alpha, bool Interactable, bool BlocksPointer) Above(Transform? place)
    {
        var (alpha, interactable, blocks) = (1f, true, true);
        for (; place is CanvasRect rect; place = place.Parent)
            if (rect.Fading is { } group)
            {
                alpha *= group.Alpha;
                interactable &= group.Interactable;
                blocks &= group.BlocksPointer;
                if (group.IgnoreParents)
                    break;
            }
        return (alpha, interactable, blocks);
    }
}
