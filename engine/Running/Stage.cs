namespace Korvanth.Engine;

/// <summary>The stages of a frame, in their order. Everything on a client's main thread happens in one of them.</summary>
internal enum Stage
{
    /// <summary>One value of clock and input for everybody.</summary>
    ClockAndInput,

    /// <summary>Calls, events and changes of the room: game code sees the newest state.</summary>
    MessagesIn,

    /// <summary>Awaits continue here.</summary>
    PostedWork,

    /// <summary>Requested unloads, then loads: the caller of a load finishes first.</summary>
    Scenes,

    /// <summary>First calls of newcomers: a whole scene is created before any of it starts.</summary>
    FirstCalls,

    /// <summary>Canvas events and ends of edits: a click counts in the same frame.</summary>
    PointerAndText,

    /// <summary>0 to 5 steps.</summary>
    Physics,
    Frame,

    /// <summary>After the frame's hooks, so that one of them can stop a routine before it touches what is gone.</summary>
    Routines,

    /// <summary>Triggers set in any order before take effect together.</summary>
    Animators,

    /// <summary>Bones written here stay so until they are drawn.</summary>
    LateFrame,

    /// <summary>A dialog that is built and destroyed in one frame never shows.</summary>
    Destruction,

    /// <summary>Destroyed rows take no room.</summary>
    Layout,
    Drawing,

    /// <summary>Routines that wait for the finished picture.</summary>
    FrameEnd,

    /// <summary>All that a frame wrote leaves together.</summary>
    MessagesOut,

    /// <summary>What was destroyed since is gone before new messages come.</summary>
    Close,
}
