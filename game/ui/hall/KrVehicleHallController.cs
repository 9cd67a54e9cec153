namespace Kr.UI;

/// <summary>The showroom: a round trip for the camera, and two places from which a machine is seen best.</summary>
public partial class KrVehicleHallController : KrBehaviour
{
    /// <summary>Points of a closed way, and where the camera looks on it. Both are passed smoothly.</summary>
    public Vector3[] cameraWay = [], lookWay = [];

    public Transform? HeroPosition, HeroPosition2, HeroTargetPosition, HeroTargetPosition2;

    public static KrVehicleHallController? Instance { get; private set; }

    protected override void OnEnable() => Instance = this;

    protected override void OnDisable()
    {
        if (ReferenceEquals(Instance, this)) Instance = null;
    }

    /// <summary>The place for a share of the round, 0 to 1.</summary>
    public Vector3 GetCameraPosition(float t) => On(cameraWay, t);

    public Vector3 GetCameraTargetPosition(float t) => On(lookWay, t);

    private Vector3 On(Vector3[] way, float t)
    {
        if (way.Length == 0) return Transform.Position;
        float at = t * way.Length;
        int i = (int)MathF.Floor(at);
        Vector3 before = Point(i - 1), from = Point(i), to = Point(i + 1), after = Point(i + 2);
        float u = at - i;
        Vector3 slope = (to - before) / 2, nextSlope = (after - from) / 2, way3 = 2 * (from - to) + slope + nextSlope;
        return Transform.ToWorldPoint(from + u * (slope + u * (3 * (to - from) - 2 * slope - nextSlope + u * way3)));

        Vector3 Point(int index) => way[(index + way.Length) % way.Length];
    }
}
