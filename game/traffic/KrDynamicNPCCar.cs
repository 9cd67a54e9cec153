using Kr.Pooling;

namespace Kr.TrafficSystem;

/// <summary>A parked car that somebody has run into.</summary>
public sealed class KrDynamicNPCCar(int index, SceneObject car)
{
    /// <summary>Metres from the camera, and round the car, within which it might be missed.</summary>
    private const float MissedWithin = 50, Radius = 5;

    /// <summary>Metres below its place: no slope is so deep. The ground under a car goes when the player is carried elsewhere.</summary>
    private const float Deepest = 30;

    private readonly float startHeight = car.Transform.Position.Y;

    internal SceneObject Car => car;

    /// <summary>Retires the car once it is far away and out of view, or has lost the ground; tells whether it did.</summary>
    public bool Update(KrStaticCarPool pool, KrCameraFrustum frustum)
    {
        if (!car) return true;
        Vector3 place = car.Transform.Position;
        bool isLost = place.Y < startHeight - Deepest || !KrUtil.InRadius(KrCameraManager.CameraPositionBuffered, place, pool.forwardRange);
        bool isMissed = KrUtil.InRadius(KrCameraManager.CameraPositionBuffered, place, MissedWithin)
            || frustum.IsSphereInFrustum(place, Radius);
        if (isMissed && !isLost) return false;
        Retire(pool);
        return true;
    }

    public void SetShown(bool isShown)
    {
        if (!car) return;
        foreach (MeshRenderer part in car.GetAllInChildren<MeshRenderer>()) part.Enabled = isShown;
    }

    /// <summary>The parked car is back in its place.</summary>
    public void Retire(KrStaticCarPool pool)
    {
        pool.MarkAsDynamicCopy(index, false);
        pool.RemoveByCarID(index);
        if (car) car.Destroy();
    }
}
