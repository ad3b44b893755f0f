namespace Korvanth.Common.States;

/// <summary>
/// The current state, the one before it, and since when. The owner reads <see cref="curState"/> once a frame. It clears
/// <see cref="isJustSwitched"/> itself once it has handled the beginning of the state.
/// </summary>
/// <typeparam name="T">An enumeration.</typeparam>
public sealed class StateSimple<T>
    where T : struct, Enum
{
    private const int NextNumber = -1;

    public T curState;
    public T prevState;

    /// <summary>Seconds.</summary>
    public float timeSwitched;
    public bool isJustSwitched;

    /// <summary>Counts the switches.</summary>
    public int stateNo;

    public StateSimple() { }

    public StateSimple(T state) => curState = state;

    public static void SetState(T state, StateSimple<T> stateInfo) => SetState(state, stateInfo, false, NextNumber);

    public static void SetState(T state, StateSimple<T> stateInfo, bool isForced) => SetState(state, stateInfo, isForced, NextNumber);

    public static void SetState(T state, StateSimple<T> stateInfo, int stateNo) => SetState(state, stateInfo, false, stateNo);

    /// <param name="isForced">Every call switches, forced or not.</param>
    /// <param name="stateNo">-1 counts on.</param>
    public static void SetState(T state, StateSimple<T> stateInfo, bool isForced, int stateNo)
    {
        stateInfo.SetState(state, Time.Now);
        stateInfo.stateNo = stateNo == NextNumber ? stateInfo.stateNo + 1 : stateNo;
    }

    /// <summary>At a time of the caller's own clock.</summary>
    public void SetState(T targetState, float time)
    {
        prevState = curState;
        curState = targetState;
        timeSwitched = time;
        isJustSwitched = true;
    }
}
