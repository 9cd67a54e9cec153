using Kr.MachineSystem;

namespace Kr;

// Pieces near the player are rigid bodies. Those farther away, and those that something holds, have none.
public sealed partial class KrCargoObject
{
    /// <summary>A rack weighs as much as what lies in it, too.</summary>
    public float TonnesWithContents
    {
        get
        {
            float sum = mass;
            if (!CargoFrame) return sum;
            foreach (KrCargoObject? piece in CargoFrame.CargoObjects) if (piece) sum += piece.mass;
            return sum;
        }
    }

    /// <summary>Lets physics move the piece.</summary>
    public void ActivateRigidbody()
    {
        if (!cachedRB)
        {
            cachedRB = Object.Add<Body>(body =>
            {
                body.Mass = mass;
                body.Drag = drag;
                body.AngularDrag = angularDrag;
                body.Interpolate = true;
                // Thin walls stand only because their weight sits low.
                if (centerOfMass != Vector3.Zero) body.CenterOfMass = centerOfMass;
            });
        }
        initState = CargoState.IsDynamic;
        collisionSound.HandleCollisionComponent(true);
    }

    public void DeactivateRigidbody(CargoState targetState)
    {
        if (targetState is not (CargoState.IsStatic or CargoState.IsForceStatic))
        {
            Log.Error(
                "Only CargoState.IsStatic or CargoState.IsForceStatic are allowed when DeactivateRigidbody on a cargoObject is called! "
                    + "Overwrite State to CargoState.IsStatic", this);
            targetState = CargoState.IsStatic;
        }
        LeaveHUD();
        if (cachedRB) cachedRB.Destroy();
        cachedRB = null;
        initState = targetState;
        collisionSound.HandleCollisionComponent(false);
    }

    /// <summary>Keeps the piece where it is, whatever comes near.</summary>
    public void SetForceStatic(bool forceStatic)
    {
        if (forceStatic) DeactivateRigidbody(CargoState.IsForceStatic);
        else ActivateRigidbody();
    }

    /// <summary>The piece moves with something from now on.</summary>
    public void AttachToParent(Transform parent)
    {
        DeactivateRigidbody(CargoState.IsStatic);
        Transform.SetParent(parent, keepWorld: true);
        FadeWith(parent);
    }

    public void RemoveFromParent()
    {
        Transform.SetParent(null, keepWorld: true);
        FadeWith(null);
        ActivateRigidbody();
    }

    /// <summary>A hook takes or releases the piece.</summary>
    public void ConnectCargo(bool connect)
    {
        int cells = data.dimensions.x * data.dimensions.y * data.dimensions.z;
        if (cachedRB) cachedRB.Mass = connect ? mass + cells * KrCargoManager.Instance.massMultiplier : mass;
        cargoRef.SetHooked(connect);
        HaveGap(!connect);
        if (connect || !cachedRB) return;
        cachedRB.WakeUp();
        cachedRB.AddRelativeForce(new Vector3(0, -0.1f, 0));
    }

    /// <summary>Lets other things pass through the piece, or not.</summary>
    public void ToggleCollider(bool active)
    {
        foreach (BoxCollider box in Object.GetAllInChildren<BoxCollider>(includeInactive: true))
            if (!box.IsTrigger) box.Enabled = active;
    }
}
