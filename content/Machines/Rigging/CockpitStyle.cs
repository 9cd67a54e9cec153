using Family = Kr.MachineSystem.KrMachine.MachineClass;

namespace Kr.Content.Machines;

/// <summary>
/// How the cabs of a family are fitted out. What stands in them are models of their own, which are there while the player sits inside.
/// </summary>
internal sealed record CockpitStyle
{
    /// <summary>What stands on the floor round the seat.</summary>
    public string? Consoles { get; init; }

    /// <summary>What the left and the right hand hold, besides a steering wheel.</summary>
    public string? LeftLever { get; init; }
    public string? RightLever { get; init; }

    public string Wheel { get; init; } = "MachineWheel";
    public float WheelSize { get; init; } = 1;

    /// <summary>Ribbed rubber lies below the boots. Whoever looks down through a glass floor isn't to see his own legs.</summary>
    public bool HasMat { get; init; } = true;

    /// <summary>The shape of the dashboard. It takes the place of the plain one that is seen from outside.</summary>
    public string? Dashboard { get; init; }

    /// <summary>What is seen of the roof above such a dashboard.</summary>
    public string? Ceiling { get; init; }

    /// <summary>Speed and engine hang on the right post. Otherwise they are at the wheel or, without one, straight ahead.</summary>
    public bool HasGaugesOnPost { get; init; }

    /// <summary>What the dials are let into, and how large they are: on a post, for each metre from the eyes.</summary>
    public string GaugeCase { get; init; } = "GaugeHood";
    public float GaugeSize { get; init; } = 0.6f;

    /// <summary>Metres from the wheel's hub to dials that are seen over its rim, or 0 for those seen through it.</summary>
    public float GaugeRise { get; init; } = 0.235f;

    /// <summary>What hangs on the posts of the windscreen.</summary>
    public string? OnLeftPost { get; init; }
    public string? OnRightPost { get; init; }

    private static readonly CockpitStyle lorry = new()
    {
        Wheel = "LorryWheel",
        Dashboard = "LorryDashboard",
        Ceiling = "LorryCeiling",
        GaugeSize = 0.72f,
        GaugeRise = 0.30f,
    };

    private static readonly CockpitStyle dumper = lorry with
    {
        Dashboard = "DumperDashboard",
        Ceiling = null,
        GaugeRise = 0,
        OnLeftPost = "Cup",
        OnRightPost = "PostSwitches",
    };

    private static readonly CockpitStyle car = lorry with
    {
        Dashboard = "CarRadio",
        Ceiling = null,
        GaugeSize = 0.62f,
        WheelSize = 0.82f,
    };

    private static readonly CockpitStyle digger = new()
    {
        Consoles = "LeverConsoles",
        LeftLever = "Joystick",
        RightLever = "Joystick",
        HasGaugesOnPost = true,
        GaugeCase = "GaugeMonitor",
        GaugeSize = 0.58f,
        OnLeftPost = "Cup",
    };

    private static readonly CockpitStyle crane = digger with { OnLeftPost = "Fan", HasMat = false };

    private static readonly CockpitStyle dozer = digger with
    {
        HasGaugesOnPost = false,
        GaugeCase = "GaugePod",
        GaugeSize = 0.6f,
        OnLeftPost = null,
        OnRightPost = "PostSwitches",
    };

    private static readonly CockpitStyle skidLoader = digger with { GaugeCase = "GaugePlate", GaugeSize = 0.5f, OnLeftPost = null };

    private static readonly CockpitStyle loader = new()
    {
        Consoles = "LeverConsole",
        RightLever = "Joystick",
        GaugeCase = "GaugePod",
        OnLeftPost = "Phone",
        OnRightPost = "PostSwitches",
    };

    private static readonly CockpitStyle grader = new()
    {
        Consoles = "BladeLevers",
        GaugeCase = "GaugePod",
        OnLeftPost = "Cup",
        OnRightPost = "PostSwitches",
    };

    private static readonly CockpitStyle stand = new()
    {
        Consoles = "TravelConsole",
        RightLever = "TravelHandle",
        GaugeCase = "GaugePlate",
        GaugeSize = 0.62f,
    };

    /// <param name="hasLevers">The model has a lever for each hand of this driver.</param>
    /// <param name="isInTheMiddle">The seat stands in the middle of the machine.</param>
    public static CockpitStyle Of(Family family, bool hasLevers, bool steers, bool isInTheMiddle) => family switch
    {
        Family.Civil => car,
        _ when !hasLevers => isInTheMiddle ? dumper : lorry,
        Family.Crane => crane,
        Family.Excavator or Family.RotaryDrill => digger,
        Family.Backhoe or Family.WheelLoader when steers => loader,
        Family.Backhoe => digger,
        Family.WheelLoader => skidLoader,
        Family.Dozer => dozer,
        Family.MotorGrader => grader,
        _ => stand,
    };
}
