using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Korvanth.Engine.Sounds;

/// <summary>The process's one sound card. It asks the mixer of the client with the window for samples, on a thread of its own.</summary>
internal static unsafe class SoundDevice
{
    [PerProcess]
    private static volatile Mixer? _heard;

    [PerProcess]
    private static AudioStream _stream;

    /// <summary>False where there is no sound card, or another client is heard already.</summary>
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
            // A failure must not leave this method; silence is better than a crash.
            output.Clear();
            _heard = null;
            EngineLog.Exception(failure, "sound");
        }
    }
}
