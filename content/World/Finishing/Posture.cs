namespace Kr.Content.World.Finishing;

/// <summary>Degrees by which a part of the body is bent forward, turned to the left, and lowered on its right side.</summary>
internal readonly record struct Tilt(double Forward = 0, double Left = 0, double Right = 0);

/// <summary>Where an ankle is: metres ahead of the hips, aside from the middle, and above its height on the ground.</summary>
internal readonly record struct Foot(double Ahead, double Aside, double Up = 0)
{
    /// <summary>Degrees by which the toes are lifted, and turned outwards.</summary>
    public double Toes { get; init; }

    public double Out { get; init; } = 12;

    /// <summary>How far the knee points outwards, as a share of how far it points ahead.</summary>
    public double Knee { get; init; } = 0.15;

    /// <summary>`Up` counts from the hips, not from the ground.</summary>
    public bool IsFree { get; init; }

    /// <summary>It hangs where the ground is out of reach, as on a high seat.</summary>
    public bool Dangles { get; init; }
}

/// <summary>How a hand is held: as the arm leads it, with its palm down, or with the thumb up as round a glass.</summary>
internal enum Hold { Nothing, Flat, Upright }

/// <summary>What somebody may hold.</summary>
internal enum Held { Nothing, Cup, Glass, Fork, Ice, Book, Milk }

/// <summary>Where a wrist is: metres ahead of the hips, above them, and aside from the middle.</summary>
internal readonly record struct Hand(double Ahead, double Up, double Aside, Hold Hold = Hold.Nothing, Held Held = Held.Nothing)
{
    /// <summary>Metres by which it goes up and down.</summary>
    public double Sway { get; init; }

    /// <summary>The direction in which the elbow points, if not down, back and outwards.</summary>
    public Point? Elbow { get; init; }

    public Hand Moved => this with { Up = Up + Sway, Ahead = Ahead + Sway * 0.3 };
}

/// <summary>How somebody stands, sits or lies. Between it and its `Moved` he goes to and fro.</summary>
internal sealed record Posture(Foot LeftFoot, Foot RightFoot, Hand LeftHand, Hand RightHand)
{
    public Tilt Hips { get; init; }

    public Tilt Chest { get; init; }

    public Tilt Head { get; init; }

    /// <summary>Metres by which the hips are lower than those of somebody who stands upright.</summary>
    public double Sunk { get; init; } = 0.005;

    /// <summary>He looks at whoever is near.</summary>
    public bool IsSociable { get; init; } = true;

    public bool Laughs { get; init; }

    /// <summary>He is on the move: one foot goes before the other.</summary>
    public bool Strides { get; init; }

    public Posture Moved => Strides ? Mirrored : this with
    {
        Chest = Chest with { Forward = Chest.Forward + 1.6, Left = Chest.Left + 2 },
        Head = Head with { Left = Head.Left - 7, Forward = Head.Forward + 2 },
        LeftHand = LeftHand.Moved,
        RightHand = RightHand.Moved,
    };

    /// <summary>The same with left and right changed.</summary>
    public Posture Mirrored => this with
    {
        LeftFoot = RightFoot, RightFoot = LeftFoot, LeftHand = RightHand, RightHand = LeftHand,
        Hips = Other(Hips), Chest = Other(Chest), Head = Other(Head),
    };

    private static Tilt Other(Tilt tilt) => tilt with { Left = -tilt.Left, Right = -tilt.Right };
}
