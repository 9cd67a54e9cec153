using Kr.MachineSystem;

namespace Kr.Content.Fleet;

/// <summary>The sticks that move a machine's parts, in the three layouts that the player can choose from.</summary>
internal static class Controls
{
    private const string LeftX = KrInputManager.InputData.AXIS_THUMBSTICKLEFT_HORIZONTAL, LeftY = KrInputManager.InputData.AXIS_THUMBSTICKLEFT_VERTICAL,
        RightX = KrInputManager.InputData.AXIS_THUMBSTICKRIGHT_HORIZONTAL, RightY = KrInputManager.InputData.AXIS_THUMBSTICKRIGHT_VERTICAL;

    public const string Hoist = KrInputManager.InputData.AXIS_DPAD_VERTICAL;

    public static void Swing(this KrMovementComponent part) => part.Set(LeftX, LeftX);

    /// <summary>Up raises the boom. In the layouts of real machines the lever is pulled for that.</summary>
    public static void Boom(this KrMovementComponent part)
    {
        part.Set(RightY, LeftY);
        part.swapDefaultAxisForISO = part.swapSAEAxisInputDirection = true;
    }

    public static void Stick(this KrMovementComponent part) => part.Set(LeftY, RightY);

    public static void Bucket(this KrMovementComponent part) => part.Set(RightX, RightX);

    /// <summary>Up lifts a bed, a blade or a loader's boom, while the other hand drives.</summary>
    public static void LiftWhileDriving(this KrMovementComponent part) => part.Set(RightY, RightY);

    /// <summary>Up lifts it out of the ground.</summary>
    public static void Ripper(this KrMovementComponent part)
    {
        part.Set(Hoist, Hoist);
        part.flipInput = true;
    }

    /// <summary>No stick moves the part, only the machine itself.</summary>
    public static void MovesByItself(this KrMovementComponent part) => part.Set("Automatic", "Automatic");

    public static void Set(this KrMovementComponent part, string axis, string saeAxis) =>
        (part.inputAxis_krDefault, part.inputAxis_SaeEuro) = (axis, saeAxis);
}
