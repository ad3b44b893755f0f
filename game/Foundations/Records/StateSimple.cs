namespace Korvanth.Common.States;

/// <summary>
/// The current state, the previous one, and the time of the change. The owner reads <see cref="curState"/> once a frame, and resets <see
/// cref="isJustSwitched"/> after handling the start of a state.
/// </summary>
/// <typeparam name="T">An enum.</typeparam>
public sealed class StateSimple<T>
    where T : struct, Enum
{
    private const int NextNumber = -1;

    public T curState;
    public T prevState;

    /// <summary>When the current state began, in seconds.</summary>
    public float timeSwitched;
    public bool isJustSwitched;

    /// <summary>The number of state changes so far.</summary>
    public int stateNo;

    public StateSimple() { }

    public StateSimple(T state) => curState = state;

    public static void SetState(T state, StateSimple<T> stateInfo) => SetState(state, stateInfo, false, NextNumber);

    public static void SetState(T state, StateSimple<T> stateInfo, bool isForced) => SetState(state, stateInfo, isForced, NextNumber);

    public static void SetState(T state, StateSimple<T> stateInfo, int stateNo) => SetState(state, stateInfo, false, stateNo);

    /// <param name="isForced">Has no effect: every call changes the state.</param>
    /// <param name="stateNo">The new state number, or -1 to increment it.</param>
    public static void SetState(T state, StateSimple<T> stateInfo, bool isForced, int stateNo)
    {
        stateInfo.SetState(state, Time.Now);
        stateInfo.stateNo = stateNo == NextNumber ? stateInfo.stateNo + 1 : stateNo;
    }

    /// <summary>Changes the state at the given time of the caller's clock.</summary>
    public void SetState(T targetState, float time)
    {
        prevState = curState;
        curState = targetState;
        timeSwitched = time;
        isJustSwitched = true;
    }
}
