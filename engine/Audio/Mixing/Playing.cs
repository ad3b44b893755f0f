namespace Korvanth.Engine.Sounds;

/// <summary>
/// One instance of an event in the mixer, with its own parameters. It chooses variants, repeats them, and ends as its content defines. The
/// game only reads <see cref="IsOver"/>.
/// </summary>
internal sealed class Playing(LoadedEvent what)
{
    // The longest delay of a short sound that is still being created, in seconds.
    private const double Patience = 0.25;

    private readonly float[] _values = Unset();
    private double _next,
        _waited,
        _struckAt,
        _ringsUntil = double.NaN;
    private float _obstruction;
    private bool _isFresh;
    private volatile int _ends;

    public LoadedEvent Event => what;

    public Vector3 Place;
    public bool HasPlace;

    /// <summary>How it sounds to the listener in this block.</summary>
    public Heard Heard;

    public float Fade { get; private set; } = 1;

    /// <summary>The sound was stopped, by its parameter or directly.</summary>
    public bool IsEnding { get; private set; }

    /// <summary>The strength of the sound, by the parameter that its group uses.</summary>
    public double Strength => Has(what.Follows) ? what.Group.Strength.Evaluate(Value(what.Follows)) : 1;

    /// <summary>The number of playing variants.</summary>
    public int Voices;

    /// <summary>The mixer knows the instance.</summary>
    public bool IsListed;

    /// <summary>The start with this number has ended.</summary>
    public bool IsOver(int start) => _ends >= start;

    private int _start;

    private static float[] Unset()
    {
        var values = new float[Parameters.Count];
        Array.Fill(values, float.NaN);
        return values;
    }

    public float Value(int parameter) =>
        (uint)parameter < (uint)_values.Length && !float.IsNaN(_values[parameter]) ? _values[parameter] : 0;

    public bool Has(int parameter) => (uint)parameter < (uint)_values.Length && !float.IsNaN(_values[parameter]);

    public void Set(int parameter, float value)
    {
        if ((uint)parameter >= (uint)_values.Length)
            return;
        _values[parameter] = value;
        _ringsUntil = double.NaN;
        if (parameter == what.EndsBy && value == what.EndsAt)
            IsEnding = true;
    }

    public void Begin(int start)
    {
        _start = start;
        (_isFresh, Fade, _next, _waited) = (true, 1, 0, 0);
        IsEnding = what.EndsBy >= 0 && _values[what.EndsBy] == what.EndsAt;
    }

    public void StopNow()
    {
        IsEnding = true;
        Fade = 0;
    }

    /// <summary>A newer event of this kind plays at the same place, so this one is not played.</summary>
    public void Skip() => _ends = _start;

    /// <summary>Called before each block. Starts everything that is due during the block, exact to the sample.</summary>
    public void Advance(Mixer mixer, int frames)
    {
        if (_isFresh && !mixer.IsSilent && !IsReady())
        {
            // Music starts as soon as it is ready, but short sounds must not start late.
            _waited += (double)frames / Mixer.Rate;
            if (_waited > Patience && !what.IsMusic || IsEnding)
                StopNow();
            return;
        }

        if (mixer.IsSilent && !_isFresh && what.Every == null && !IsEnding)
            return;

        if (HasPlace && _values.Length > Parameters.Distance)
            _values[Parameters.Distance] = Vector3.Distance(Place, mixer.Listener.Place);

        var first = _isFresh;
        _isFresh = false;
        if (first)
            Strike(mixer, 0);
        if (what.Every != null && !IsEnding)
            for (_next -= frames; _next < 0; _next += Math.Max(0.02, what.Every.Evaluate(Value(what.EveryBy))) * Mixer.Rate)
                if (!first || _next + frames > 0)
                    Strike(mixer, Math.Max(0, (int)(_next + frames)));

        if (IsEnding && what.Fade > 0)
            Fade = Math.Max(0, Fade - frames / (what.Fade * Mixer.Rate));

        _obstruction += (Value(Parameters.Obstruction) - _obstruction) * (first ? 1 : 0.06f);
        Heard = HasPlace && what.Group.Reach > 0 ? Heard.From(Place, mixer.Listener, what.Group, _obstruction) : Heard.Flat;
    }

    /// <summary>Called after each block. Returns false if the sound has ended.</summary>
    public bool GoesOn(Mixer mixer)
    {
        var goesOn = _isFresh
            ? Fade > 0
            : Fade > 0 && (what.Every != null && !IsEnding || (mixer.IsSilent ? RingsAt(mixer.Time) : Voices > 0));
        if (!goesOn)
            _ends = _start;
        return goesOn;
    }

    /// <summary>Without a sound card, nothing happens to it before this time.</summary>
    public double RestsUntil =>
        _isFresh || IsEnding || what.Every != null || double.IsNaN(_ringsUntil) ? double.NegativeInfinity : _ringsUntil;

    // Without a sound card, the lengths of the variants are sufficient.
    private bool RingsAt(double time)
    {
        if (double.IsNaN(_ringsUntil))
            _ringsUntil = FindEnd();
        return double.IsNaN(_ringsUntil) || time < _ringsUntil;
    }

    /// <returns>No number while a variant is still being created.</returns>
    private double FindEnd()
    {
        var end = 0.0;
        foreach (var layer in what.Layers)
            if (IsOpen(layer))
            {
                if (layer.Loops)
                    return double.PositiveInfinity;
                if (layer.Set.Ready is not { } takes)
                    return double.NaN;
                foreach (var take in takes)
                    end = Math.Max(end, _struckAt + take.Seconds);
            }
        return end;
    }

    private bool IsReady()
    {
        foreach (var layer in what.Layers)
            if (layer.Set.Ready == null && IsOpen(layer))
                return false;
        return true;
    }

    // An inactive layer can only become active later if it loops.
    private bool IsOpen(LoadedLayer layer) => layer.Loops || layer.Gain.Evaluate(Value(layer.By)) > 0.001f;

    private void Strike(Mixer mixer, int wait)
    {
        (_struckAt, _ringsUntil) = (mixer.Time, double.NaN);
        if (mixer.IsSilent)
            return;
        foreach (var layer in what.Layers)
        {
            if (!IsOpen(layer) || layer.Set.Ready is not { } takes)
                continue;
            var take = Draw(mixer, layer, takes);
            var enemy = Value(Parameters.Enemy) == 1 ? what.Group.Enemy : 0;
            var gain = Strength * Math.Pow(10, (what.Group.Loudness + layer.Level + enemy - take.Loudness) / 20);
            mixer.Add(this, layer, take, (float)gain, mixer.Dice.Near(1, what.Group.Vary), wait);
        }
    }

    private static Take Draw(Mixer mixer, LoadedLayer layer, Take[] takes)
    {
        var take = (int)(mixer.Dice.Next() * takes.Length);
        if (takes.Length > 1 && take == layer.LastTake)
            take = (take + 1) % takes.Length;
        layer.LastTake = take;
        return takes[take];
    }
}
