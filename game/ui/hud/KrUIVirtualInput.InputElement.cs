namespace Kr.UI;

public partial class KrUIVirtualInput
{
    /// <summary>The controls on the screen; a machine's layout is a set of them.</summary>
    [Flags]
    public enum InputElement
    {
        Undefined = 0,
        None = 1,
        Button_Accelerate = 2,
        Button_Brake = 4,
        Slider_Throttle = 8,
        Slider_Steer = 16,
        Slider_TrackLeft = 32,
        Slider_TrackRight = 64,
        Slider_Vertical = 128,
        Thumbstick_Left = 256,
        Thumbstick_Right = 512,
        Thumbstick_Additional = 1024,
        Slider_Horizontal = 2048,
        Button_SpecialAction = 65536,
    }
}
