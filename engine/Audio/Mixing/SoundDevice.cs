using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Korvanth.Engine.Sounds;

/// <summary>The sound card of the process. It requests samples from the mixer of the client with a window, on its own thread.</summary>
internal static unsafe class SoundDevice
{
    /// <summary>A card that has requested nothing for so many milliseconds is gone.</summary>
    private const long Patience = 2000;

    [PerProcess]
    private static volatile Mixer? _heard;

    [PerProcess]
    private static AudioStream _stream;

    [PerProcess]
    private static long _latestRequest;

    [PerProcess]
    private static volatile bool _hasFailed;

    /// <summary>False after the card was unplugged. Many systems then continue with another one, or with the same one later.</summary>
    public static bool Plays(Mixer mixer) =>
        ReferenceEquals(_heard, mixer) && !_hasFailed && Environment.TickCount64 - Volatile.Read(ref _latestRequest) < Patience;

    /// <summary>Returns false if there is no sound card, or if another client already uses it.</summary>
    public static bool Open(Mixer mixer)
    {
        if (_heard != null)
            return false;
        Raylib.SetTraceLogLevel(TraceLogLevel.None);
        if (OperatingSystem.IsLinux())
            SilenceErrors();
        Raylib.InitAudioDevice();
        if (!Raylib.IsAudioDeviceReady())
            return false;
        _latestRequest = Environment.TickCount64;
        mixer.IsSilent = false;
        _heard = mixer;
        _stream = Raylib.LoadAudioStream(Mixer.Rate, 32, 2);
        Raylib.SetAudioStreamCallback(_stream, &Fill);
        Raylib.PlayAudioStream(_stream);
        return true;
    }

    public static void Close(Mixer mixer)
    {
        // A card that is gone may never answer.
        if (!Plays(mixer))
            return;
        Raylib.StopAudioStream(_stream);
        Raylib.UnloadAudioStream(_stream);
        Raylib.CloseAudioDevice();
        _heard = null;
    }

    /// <summary>Without a sound card, the library of Linux writes dozens of lines to the terminal.</summary>
    private static void SilenceErrors()
    {
        if (
            NativeLibrary.TryLoad("libasound.so.2", out var library)
            && NativeLibrary.TryGetExport(library, "snd_lib_error_set_handler", out var setHandler)
        )
            ((delegate* unmanaged<delegate* unmanaged<void>, int>)setHandler)(&Ignore);
    }

    [UnmanagedCallersOnly]
    private static void Ignore() { }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(void* buffer, uint frames)
    {
        var output = new Span<float>(buffer, (int)frames * 2);
        Volatile.Write(ref _latestRequest, Environment.TickCount64);
        try
        {
            if (_heard is { IsSilent: false } mixer && !_hasFailed)
                mixer.Render(output);
            else
                output.Clear();
        }
        catch (Exception failure)
        {
            // Exceptions must not leave this method, so an error results in silence.
            output.Clear();
            _hasFailed = true;
            EngineLog.Exception(failure, "sound");
        }
    }
}
