using System.Globalization;

namespace Korvanth.Engine.Sounds;

/// <summary>An event of a loaded bank, with indices instead of names, for the mixer.</summary>
internal sealed class LoadedEvent
{
    public readonly string Path;
    public readonly Group Group;
    public readonly BusLine Bus;
    public readonly Volume Volume;
    public readonly LoadedLayer[] Layers;
    public readonly Curve? Every;
    public readonly int EveryBy;
    public readonly int EndsBy = Parameters.None;
    public readonly float EndsAt;
    public readonly float Fade;
    public readonly int Follows;

    /// <summary>Only used by the mixer: the time and position of the last start.</summary>
    public double LatestTime = double.MinValue;
    public Vector3 LatestPlace;

    private readonly int[] _parameters;

    /// <param name="rows">Rows with the same path are layers of one event.</param>
    public LoadedEvent(IReadOnlyList<(SoundEvent Event, TakeSet[] Sets)> rows, Group group, BusLine bus, Volume volume)
    {
        var first = rows[0].Event;
        (Path, Group, Bus, Volume) = (first.Path, group, bus, volume);
        Layers = [.. rows.SelectMany(r => r.Event.Layers.Zip(r.Sets, (layer, set) => new LoadedLayer(layer, set)))];
        (Every, EveryBy, Fade) = (first.Every, Parameters.NumberOf(first.EveryBy), (float)first.Fade);
        if (first.EndsAt.Split(':') is [var name, var value])
            (EndsBy, EndsAt) = (Parameters.NumberOf(name), float.Parse(value, CultureInfo.InvariantCulture));
        Follows = Parameters.NumberOf(group.Follows);
        int[] common = [Parameters.Enemy, Parameters.Obstruction, Parameters.Room, Parameters.Distance];
        int[] own = [EveryBy, EndsBy, Follows, .. Layers.Select(l => l.By), .. first.Knows.Select(Parameters.NumberOf)];
        _parameters = [.. common.Union(own).Where(parameter => parameter != Parameters.None)];
        IsEndless = Every != null || Layers.Any(l => l.Loops);
    }

    /// <summary>The sound is long enough to start late while it is created for the first time.</summary>
    public bool IsMusic => Layers[0].Set.IsLong;

    /// <summary>The sound plays until its parameter stops it.</summary>
    public bool IsEndless { get; }

    public bool Has(int parameter) => Array.IndexOf(_parameters, parameter) >= 0;

    /// <summary>Seconds of the longest variant, or of one loop.</summary>
    public float Length => (float)Layers.Max(l => l.Set.Get().Max(t => t.Seconds));
}

internal sealed class LoadedLayer(Layer layer, TakeSet set)
{
    public readonly TakeSet Set = set;
    public readonly float Level = (float)layer.Level;
    public readonly bool Loops = layer.Loops;
    public readonly int By = Parameters.NumberOf(layer.By);
    public readonly Curve Gain = layer.Gain;

    /// <summary>Only used by the mixer, which never plays the same variant twice in a row.</summary>
    public int LastTake = -1;
}

/// <summary>A volume that the game can change while the mixer reads it.</summary>
internal sealed class Volume
{
    private volatile float _value = 1;

    /// <summary>Linear.</summary>
    public float Value
    {
        get => _value;
        set => _value = Math.Clamp(value, 0, 4);
    }
}
