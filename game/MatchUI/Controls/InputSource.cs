/*
 * Selects what PlayerControls reads; its ReadSource throws for a value without a branch.
 */
namespace Korvanth.Vashmere.Controls;

public enum InputSource
{
    Keyboard,
    TouchScreen,
    InputSimulator,
}
