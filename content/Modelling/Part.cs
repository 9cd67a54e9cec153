namespace Kr.Content.Modelling;

/// <summary>A part of a model at its joint: the origin of its form lies where it turns.</summary>
public sealed class Part
{
    internal Part(string name, Part? parent, Vector3 joint, Form form) => (Name, Parent, Joint, Form) = (name, parent, joint, form);

    public string Name { get; }

    public Part? Parent { get; }

    /// <summary>In the parent's frame.</summary>
    public Vector3 Joint { get; }

    /// <summary>Parts of one kind, such as a truck's wheels, may hold the same form.</summary>
    public Form Form { get; }

    /// <summary>The rest pose in degrees: about y (nose to the left), about z (nose up) and about x (right side down).</summary>
    public double Swing { get; set; }

    public double Lift { get; set; }

    public double Tilt { get; set; }

    /// <summary>Wheels and the like: no ambient occlusion of their neighbours sticks to them.</summary>
    public bool Spins { get; init; }

    /// <summary>Switched off when the model is created, such as the second seat's driver.</summary>
    public bool Hidden { get; init; }

    /// <summary>Of a belt: the length of one step, and the wheels that turn with it.</summary>
    public BeltDrive? Drive { get; init; }

    /// <summary>Metres to either side of its joint within which skin bends; 0 if it turns like a machine's.</summary>
    public double Soft { get; init; }

    /// <summary>Rams, links and ropes find their own place.</summary>
    internal Func<Matrix4x4>? Follows { get; init; }

    /// <summary>The rest pose in the model's frame.</summary>
    public Matrix4x4 Frame => Follows?.Invoke()
        ?? Turned * Matrix4x4.CreateTranslation(Joint) * (Parent?.Frame ?? Matrix4x4.Identity);

    /// <summary>How it is turned in its parent's frame.</summary>
    internal Matrix4x4 Turned => Matrix4x4.CreateRotationX(Radians(Tilt)) * Matrix4x4.CreateRotationZ(Radians(Lift))
        * Matrix4x4.CreateRotationY(Radians(Swing));

    private static float Radians(double degrees) => (float)double.DegreesToRadians(degrees);
}

/// <summary>What a belt is driven by: the metres between two of its links, and the wheels that turn with it.</summary>
public sealed record BeltDrive(float Pitch, (Part Wheel, float Radius)[] Wheels);
