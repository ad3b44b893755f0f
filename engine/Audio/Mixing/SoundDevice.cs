using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Korvanth.Engine.Sounds;

/// <summary>The sound card of the process. It requests samples from the mixer of the client with a window, on its own thread.</summary>
internal static unsafe class SoundDevice
{
    [PerProcess]
    private static volatile Mixer? _heard;

    [PerProcess]
    private static AudioStream _stream;

    /// <summary>Returns false if there is no sound card, or if another client already uses it.</summary>
    public static bool Open(Mixer mixer)
    {
        if (_heard != null)
            return false;
        Raylib.SetTraceLogLevel(TraceLogLevel.None);
        Raylib.InitAudioDevice();
        if (!Raylib.IsAudioDeviceReady())
            return false;
        mixer.IsSilent = false;
        _heard = mixer;
        _stream = Raylib.LoadAudioStream(Mixer.Rate, 32, 2);
        Raylib.SetAudioStreamCallback(_stream, &Fill);
        Raylib.PlayAudioStream(_stream);
        return true;
    }

    public static void Close(Mixer mixer)
    {
        if (!ReferenceEquals(_heard, mixer))
            return;
        Raylib.StopAudioStream(_stream);
        Raylib.UnloadAudioStream(_stream);
        Raylib.CloseAudioDevice();
        _heard = null;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(void* buffer, uint frames)
    {
        var output = new Span<float>(buffer, (int)frames * 2);
        try
        {
            _heard?.Render(output);
        }
        catch (Exception failure)
        {
            // Exceptions must not leave this method, so an error results in silence.
            output.Clear();
            _heard = null;
            EngineLog.Exception(failure, "sound");
        }
    }
}
