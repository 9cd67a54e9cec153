namespace Kr.VisualFx;

/// <summary>A lamp of a tile or of a construction site.</summary>
public sealed record KrStreetLampData
{
    public FlareType flareType;
    public KrPoint posRot;

    /// <summary>Tints the lights of locations.</summary>
    public Color color = Color.White;

    /// <summary>It burns by day, too.</summary>
    public bool alwaysOn;

    public float intensityScale = 1, rangeScale = 1;

    /// <summary>How wide its light falls, compared with others of its kind.</summary>
    public float coneScale = 1;

    public KrStreetLampData() { }

    public KrStreetLampData(KrStreetLamp lamp)
    {
        flareType = lamp.falreType;
        posRot = new KrPoint(lamp.Transform.Position, lamp.Transform.Rotation);
        color = lamp.color;
        alwaysOn = lamp.alwaysOn;
        intensityScale = lamp.intensityScale;
        rangeScale = lamp.rangeScale;
    }

    public bool Equals(KrStreetLampData? other) =>
        other is not null && color == other.color && posRot.Equals(other.posRot) && flareType == other.flareType
        && alwaysOn == other.alwaysOn;

    public override int GetHashCode() => (int)flareType;
}
