using Family = Kr.MachineSystem.KrMachine.MachineClass;

namespace Kr.Content.Machines;

/// <summary>How the cabs of a family are fitted out. What stands in them are models of their own, which are there while the player sits inside.</summary>
internal sealed record CockpitStyle
{
    /// <summary>Where the driver finds speed and engine.</summary>
    public enum GaugePlace { OverTheWheel, ThroughTheWheel, OnThePost, Ahead }

    /// <summary>What stands on the floor round the seat.</summary>
    public string? Consoles { get; init; }

    /// <summary>What the left and the right hand hold, besides a steering wheel.</summary>
    public string? LeftLever { get; init; }
    public string? RightLever { get; init; }

    public string Wheel { get; init; } = "MachineWheel";

    /// <summary>Ribbed rubber lies below the boots, unless they stand on glass.</summary>
    public bool HasMat { get; init; } = true;

    /// <summary>The shape of the dashboard. It takes the place of the plain one that is seen from outside.</summary>
    public string? Dashboard { get; init; }

    public GaugePlace Gauges { get; init; }

    /// <summary>What the dials are let into, and how large they are.</summary>
    public string GaugeCase { get; init; } = "GaugeHood";
    public float GaugeSize { get; init; } = 0.6f;

    /// <summary>What hangs on the posts of the windscreen.</summary>
    public string? OnLeftPost { get; init; }
    public string? OnRightPost { get; init; }

    private static readonly CockpitStyle
        lorry = new() { Wheel = "LorryWheel", Dashboard = "LorryDashboard", GaugeSize = 0.72f },
        dumper = lorry with { Dashboard = "DumperDashboard", Gauges = GaugePlace.ThroughTheWheel, OnLeftPost = "Cup", OnRightPost = "PostSwitches" },
        car = lorry with { Dashboard = "CarRadio", GaugeSize = 0.6f },
        digger = new()
        {
            Consoles = "LeverConsoles", LeftLever = "Joystick", RightLever = "Joystick", Gauges = GaugePlace.OnThePost, GaugeCase = "GaugeMonitor",
            GaugeSize = 0.5f, OnLeftPost = "Cup",
        },
        crane = digger with { OnLeftPost = "Fan", HasMat = false },
        dozer = digger with { Gauges = GaugePlace.Ahead, GaugeCase = "GaugeHood", GaugeSize = 0.6f, OnLeftPost = null, OnRightPost = "PostSwitches" },
        skidLoader = digger with { GaugeCase = "GaugePlate", GaugeSize = 0.42f, OnLeftPost = null },
        loader = new() { Consoles = "LeverConsole", RightLever = "Joystick", OnLeftPost = "Phone", OnRightPost = "PostSwitches" },
        grader = new() { Consoles = "BladeLevers", OnLeftPost = "Cup", OnRightPost = "PostSwitches" },
        stand = new() { Consoles = "TravelConsole", RightLever = "TravelKnob", GaugeCase = "GaugePlate", GaugeSize = 0.62f };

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
