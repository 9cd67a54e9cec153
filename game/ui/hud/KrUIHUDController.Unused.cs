/*
 * Gives read access to the HUD's pedals, sliders, levers and sticks. Each property reads its field
 * anew at every call and stores nothing itself.
 */
namespace Kr.UI;

// What the delivered game never uses.
public partial class KrUIHUDController
{
    [Unused] public KrUIVirtualInput ButtonAccelerate => vInputAccelerate;

    [Unused] public KrUIVirtualInput ButtonBrake => vInputBrake;

    [Unused] public KrUIVirtualInput SliderSteer => steerSlider;

    [Unused] public KrUIVirtualInput SliderThrottle => throttleSlider;

    /// <summary>
    /// May be null, as may StickAdditional; a caller has to check these two before use.
    /// </summary>
    [Unused] public KrUIVirtualInput? SliderHorizontal => sliderHorizontal;

    [Unused] public KrUIVirtualInput SliderVertical => sliderVertical;

    [Unused] public KrUIVirtualInput SliderTrackLeft => trackLeftSlider;

    [Unused] public KrUIVirtualInput SliderTrackRight => trackRightSlider;

    [Unused] public KrUIVirtualInput StickLeft => leftStick;

    [Unused] public KrUIVirtualInput StickRight => rightStick;

    [Unused] public KrUIVirtualInput? StickAdditional => additionalStick;
}
