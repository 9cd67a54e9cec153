using static Kr.UI.KrUIVirtualInput;

namespace Kr.Content.Machines;

/// <summary>The sticks that move a machine's parts, in the three layouts that the player can choose from.</summary>
internal static class Controls
{
    private const string LeftX = KrInputManager.InputData.AXIS_THUMBSTICKLEFT_HORIZONTAL,
        LeftY = KrInputManager.InputData.AXIS_THUMBSTICKLEFT_VERTICAL, RightX = KrInputManager.InputData.AXIS_THUMBSTICKRIGHT_HORIZONTAL,
        RightY = KrInputManager.InputData.AXIS_THUMBSTICKRIGHT_VERTICAL;

    public const string Hoist = KrInputManager.InputData.AXIS_DPAD_VERTICAL;

    public static void Swing(this KrMovementComponent part) => part.Set(LeftX, LeftX, IconType.Swing_Left_Right);

    /// <summary>Up raises the boom. In the layouts of real machines the lever is pulled for that.</summary>
    public static void Boom(this KrMovementComponent part)
    {
        part.Set(RightY, LeftY, IconType.Boom_Raise_Lower);
        part.swapDefaultAxisForISO = part.swapSAEAxisInputDirection = true;
    }

    /// <summary>A crane begins with its hook well out on the jib: beside the mast, that would fill the picture of the hook.</summary>
    public static void BeginsOnTheJib(this KrMovementComponent trolley)
    {
        trolley.setInitialState = true;
        trolley.initialState = 0.4f;
    }

    public static void Stick(this KrMovementComponent part) => part.Set(LeftY, RightY, IconType.Stick_Out_In);

    public static void Bucket(this KrMovementComponent part) => part.Set(RightX, RightX, IconType.Bucket_Close_Dump);

    /// <summary>Up lifts a bed, a blade or a loader's boom, while the other hand drives.</summary>
    public static void LiftWhileDriving(this KrMovementComponent part) => part.Set(RightY, RightY, IconType.Boom_Raise_Lower);

    /// <summary>The bed or the ramps of what drives on the road, where the right stick of a gamepad looks round.</summary>
    public static void LiftAtRear(this KrMovementComponent part)
    {
        part.LiftWhileDriving();
        part.isOnRearLever = true;
    }

    /// <summary>Up lifts it out of the ground.</summary>
    public static void Ripper(this KrMovementComponent part)
    {
        part.Set(Hoist, Hoist, IconType.Ripper_Up_Down);
        part.flipInput = true;
    }

    /// <summary>No stick moves the part, only the machine itself.</summary>
    public static void MovesByItself(this KrMovementComponent part) => part.Set("Automatic", "Automatic");

    /// <summary>The sticks of the others do nothing until this part stands out further than that.</summary>
    public static void GoesFirst(this KrMovementComponent part, float state, params KrMovementComponent[] others) =>
        part.Object.Add<KrMovementComponentRules>(rules =>
        {
            rules.machineState = KrMachineState.Function1;
            rules.componentOrder = part.componentOrder + 1; // otherwise a reset would lower the part before the one that carries it
            rules.checkComponents = [new(part, state, others)];
        });

    /// <summary>The icon tells on the screen what the stick moves.</summary>
    public static void Set(this KrMovementComponent part, string axis, string saeAxis, IconType icon = IconType.None)
    {
        part.inputAxis_krDefault = axis;
        part.inputAxis_SaeEuro = saeAxis;
        part.iconType = icon;
    }
}
