namespace Kr.VisualFx;

/// <summary>A spell of weather: what wind, fog, clouds and rain do while it lasts.</summary>
public sealed class KrAtmosphereSequence(string id)
{
    public string id = id;

    /// <summary>Duration in seconds at the usual pace of the day.</summary>
    public float eventDuration = 120;

    /// <summary>Values over the spell's progress. The rain has to begin and end by itself; the others are faded in and out.</summary>
    public Curve windIntensityCurve = new(), fogDensityCurve = new(), cloudinessCurve = new(), rainIntensityCurve = new();

    /// <summary>Progress from 0 to 1.</summary>
    public float EventTime { get; private set; }

    public bool IsActive => EventTime < 1;

    /// <summary>How far the weather follows: fades in over the first tenth and out over the last.</summary>
    public float Effect => KrMath.InverseLerp(0, 0.1f, EventTime) + KrMath.InverseLerp(1, 0.9f, EventTime) - 1;

    public float Wind { get; private set; }

    public float Fog { get; private set; }

    public float Clouds { get; private set; }

    public float Rain { get; private set; }

    public void Start(float time) => EventTime = time;

    public void Update(float deltaTime)
    {
        EventTime += deltaTime / eventDuration;
        Wind = windIntensityCurve.Evaluate(EventTime);
        Fog = fogDensityCurve.Evaluate(EventTime);
        Clouds = cloudinessCurve.Evaluate(EventTime);
        Rain = rainIntensityCurve.Evaluate(EventTime);
    }
}
