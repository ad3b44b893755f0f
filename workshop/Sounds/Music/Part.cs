using System.Globalization;
using Korvanth.Engine.Sounds;

namespace Korvanth.Workshop.Sounds;

/// <summary>
/// One instrument of a song. It plays either a rhythm over the song's chords or a line of notes. A rhythm has a sign for each sixteenth: .
/// silence, - hold, o x X soft to loud, 1 to 9 a note of the chord from below, C the whole chord, D and U strummed down and up.
/// </summary>
public sealed class Part
{
    /// <summary>The stem to which the part belongs. Stems can be faded in and out.</summary>
    public string Stem = "";

    /// <summary>The instrument.</summary>
    public string Voice = "";

    /// <summary>The loudness of the part's loudest moment, in LUFS.</summary>
    public double Level = -20;

    /// <summary>From -1 (left) to 1 (right).</summary>
    public double Pan;

    /// <summary>How much of it echoes through the hall.</summary>
    public double Room = 0.25;

    public string Rhythm = "";

    /// <summary>
    /// Notes such as "F#5:6 ~E5:2 -:8" with their lengths in sixteenths. A | separates bars. A ~ slides from the previous note.
    /// </summary>
    public string Line = "";

    /// <summary>The first and last bar, counted from 1.</summary>
    public int From = 1,
        To = int.MaxValue;

    /// <summary>
    /// Which notes of the chord are played, and the lowest key. Open spreads them as on a guitar. Bass plays single low notes.
    /// </summary>
    public string Tones = "1357";
    public string Lowest = "D3";
    public bool Bass,
        Open;

    /// <summary>How long a note sounds at least, in sixteenths.</summary>
    public double Ring = 1;

    /// <summary>The pitch of a drum in Hz.</summary>
    public double Hz = 300;

    private Func<Note, Wave> _play = null!;
    private Dice _dice = null!;
    private readonly Dictionary<(double, double, double, double, int), Wave> _takes = [];

    public static Func<Note, Wave> Find(string voice) =>
        (
            typeof(Instruments).GetMethod(voice)
            ?? typeof(Drums).GetMethod(voice)
            ?? throw new FormatException($"There is no instrument \"{voice}\".")
        ).CreateDelegate<Func<Note, Wave>>();

    public Wave Play(Song song)
    {
        _play = Find(Voice);
        _dice = new Dice(Dice.Seed(Stem + Voice + Rhythm + Line));

        var wave = new Wave(song.Seconds, 2);
        if (Line != "")
            PlayLine(song, wave);
        else
            PlayRhythm(song, wave);
        _takes.Clear();
        return wave.ToStrike(Level);
    }

    private void PlayRhythm(Song song, Wave wave)
    {
        var signs = Rhythm.Replace("|", "").Replace(" ", "");
        var last = Math.Min(To, song.Bars.Length) * Song.Steps;
        for (var step = (From - 1) * Song.Steps; step < last; step++)
        {
            var place = (step - (From - 1) * Song.Steps) % signs.Length;
            var sign = signs[place];
            if (sign is '.' or '-')
                continue;

            var held = 1;
            while (place + held < signs.Length && signs[place + held] == '-')
                held++;
            Hit(song, wave, step, sign, Math.Max(Ring, held) * song.Step);
        }
    }

    private void Hit(Song song, Wave wave, int step, char sign, double seconds)
    {
        var accent =
            step % 4 == 0 ? 0.08
            : step % 2 == 1 ? -0.08
            : 0;
        var bar = song.Bars[step / Song.Steps];
        var chord = bar[step % Song.Steps * bar.Length / Song.Steps];
        var lowest = Note.Key(Lowest);

        if (sign is 'o' or 'x' or 'X')
            Sound(
                song,
                wave,
                song.Time(step),
                Hz,
                seconds,
                sign == 'o' ? 0.32
                    : sign == 'x' ? 0.6
                    : 0.92
            );
        else if (Bass)
            Sound(song, wave, song.Time(step), Note.Hz(chord.Low(sign, lowest)), seconds, 0.72 + accent);
        else if (char.IsDigit(sign))
        {
            var keys = chord.Voice(Tones, lowest, Open);
            var voice = sign - '1';
            Sound(song, wave, song.Time(step), Note.Hz(keys[voice % keys.Length] + 12 * (voice / keys.Length)), seconds, 0.6 + accent);
        }
        else
        {
            var keys = chord.Voice(Tones, lowest, Open);
            var gap = sign == 'C' ? 0.002 : 0.011;
            var order = sign == 'U' ? keys.Reverse().Take(3).ToArray() : keys;
            for (var i = 0; i < order.Length; i++)
                Sound(song, wave, song.Time(step) + i * gap, Note.Hz(order[i]), seconds, (sign == 'U' ? 0.45 : 0.62) + accent);
        }
    }

    private void PlayLine(Song song, Wave wave)
    {
        var bars = Line.Split('|');
        double before = 0;
        for (var bar = 0; bar < bars.Length; bar++)
        {
            var step = (From - 1 + bar) * Song.Steps;
            var end = step + Song.Steps;
            foreach (var word in bars[bar].Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                var (name, length) = (word.Split(':')[0], int.Parse(word.Split(':')[1], CultureInfo.InvariantCulture));
                if (name != "-")
                {
                    var pitch = Note.Hz(name.TrimStart('~'));
                    var force = step % 8 == 0 ? 0.8 : 0.68;
                    Sound(song, wave, song.Time(step), pitch, Math.Max(Ring, length) * song.Step, force, name[0] == '~' ? before : 0);
                    before = pitch;
                }
                step += length;
            }
            if (step != end)
                throw new FormatException($"{Voice}, bar {From + bar}: {Song.Steps + step - end} sixteenths instead of {Song.Steps}.");
        }
    }

    // Plays a note as a person would: a few milliseconds early or late, slightly softer or louder, and in one of two recordings.
    private void Sound(Song song, Wave wave, double at, double pitch, double seconds, double force, double from = 0)
    {
        var loud = _dice.Near(force, 0.1);
        var key = (pitch, seconds, Math.Round(loud * 5), from, _dice.Pick(1, 2));
        if (!_takes.TryGetValue(key, out var take))
            _takes[key] = take = _play(new Note(_dice, pitch, seconds, Math.Clamp(loud, 0.05, 1), from));
        song.Put(wave, take, Math.Max(0, at + _dice.Range(-0.004, 0.006)), 1);
    }
}
