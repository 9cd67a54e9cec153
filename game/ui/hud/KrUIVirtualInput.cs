namespace Kr.UI;

/// <summary>A control on the screen.</summary>
public partial class KrUIVirtualInput : KrBehaviour
{
    [Flags]
    public enum InputElement
    {
        Undefined = 0,
        Button_Accelerate = 2,
        Button_Brake = 4,
        Slider_Throttle = 8,
        Slider_Steer = 16,
        Slider_TrackLeft = 32,
        Slider_TrackRight = 64,
    }

    public enum IconType { None = 0 }
}
