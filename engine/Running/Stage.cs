namespace Korvanth.Engine;

/// <summary>The stages of a frame in their order. All code on a client's main thread runs in one of them.</summary>
internal enum Stage
{
    /// <summary>Updates the clock and the input, which remain constant during the frame.</summary>
    ClockAndInput,

    /// <summary>Handles messages of the room, so that game code sees the latest state.</summary>
    MessagesIn,

    /// <summary>Continues asynchronous methods.</summary>
    PostedWork,

    /// <summary>Unloads scenes, then loads new ones.</summary>
    Scenes,

    /// <summary>Calls OnCreated and OnStarted of new components. A whole scene is created before any of it starts.</summary>
    FirstCalls,

    /// <summary>Sends canvas events, so that a click takes effect in the same frame.</summary>
    PointerAndText,

    /// <summary>Runs 0 to 5 physics steps.</summary>
    Physics,
    Frame,

    /// <summary>After the components' updates, so that they can stop a routine before it uses a destroyed object.</summary>
    Routines,

    /// <summary>Updates all animators together, so that the order in which triggers were set does not matter.</summary>
    Animators,

    /// <summary>Bones that are changed here remain unchanged until they are drawn.</summary>
    LateFrame,

    /// <summary>A dialog that is created and destroyed in one frame is never visible.</summary>
    Destruction,

    /// <summary>After the destruction, so that destroyed rows need no space.</summary>
    Layout,
    Drawing,

    /// <summary>Continues routines that wait for the finished picture.</summary>
    FrameEnd,

    /// <summary>Sends all messages of the frame together.</summary>
    MessagesOut,

    /// <summary>Removes objects that were destroyed since, before new messages arrive.</summary>
    Close,
}
