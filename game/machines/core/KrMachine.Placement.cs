using Kr.Scene.Terrain;
using Kr.UI;

namespace Kr.MachineSystem;

// Putting the machine somewhere else, with its moving parts and what it tows.
public abstract partial class KrMachine
{
    /// <summary>Every move of a machine by the game ends here.</summary>
    public virtual void SetObject(Vector3 position, Quaternion rotation, SetObjectParams setParams, ResetObjectType setType)
    {
        bool letsGo = setParams.Has(SetObjectParams.Clear), isReset = setParams.Has(SetObjectParams.Reset);
        if (letsGo) LetGo(setType);
        if (!isReset) StoreMachineComponentOffsets(initialOffsets: false);
        else if (isActivated) SetMachineState(DefaultState);
        else lastActiveState = DefaultState;

        PrepareMainRigidbody(true);
        Place.SetPose(position + Vector3.Transform(OffsetFromPlace(setParams), rotation), rotation);
        if (isReset) ResetMachineComponents(resetAll: true, setType);
        else RestoreMachineComponentOffsets(initialOffsets: false);
        if (setParams.Has(SetObjectParams.SetTransportPosition)) PrepareComponentsForTransport();
        if (!letsGo && HasConnectedPassiveCoupling) PlaceTowedMachine(rotation, setType);
        OnSetMachine(setParams, setType);
        PrepareMainRigidbody(isStabilized); // a drilling rig that moves over its pipe stands as firmly as before

        if (BatchComponent) BatchComponent.UpdateBounds();
        CheckLocations();
    }

    public void SetObject(KrPoint target, SetObjectParams setParams, ResetObjectType setType) =>
        SetObject(target.position, target.rotation, setParams, setType);

    /// <summary>Where the main body stands as seen from the place that was asked for.</summary>
    private Vector3 OffsetFromPlace(SetObjectParams setParams)
    {
        if (setParams.Has(SetObjectParams.IgnoreCenterOffset)) return Vector3.Zero;
        return setParams.Has(SetObjectParams.BackToTheWallInsteadOfCenterOffset) ? BackToTheWallOffset : -CenterOffset;
    }

    /// <summary>Releases couplings, or the deck on which the machine rides. A trailer stays behind, or finds its own way home.</summary>
    private void LetGo(ResetObjectType setType)
    {
        bool isCoupled = HasConnectedPassiveCoupling || HasConnectedActiveCoupling;
        if (HasConnectedPassiveCoupling && setType == ResetObjectType.ResetHomebase) ConnectedPassiveMachine!.ResetToHomebase();
        if (HasConnectedPassiveCoupling) ConnectedPassiveCoupling!.DisconnectCoupling(skipChecks: true);
        if (HasConnectedActiveCoupling) ConnectedActiveMachine!.ConnectedPassiveCoupling!.DisconnectCoupling(skipChecks: true);
        if (isCoupled || !IsInTransportMode) return;
        if (OtherTransportArea)
        {
            OtherTransportArea.Disconnect(this);
            OtherTransportArea = null;
        }
        else DeactivateTransportMode();
    }

    /// <summary>The towed machine stands straight behind this one, so that both halves of the coupling meet.</summary>
    private void PlaceTowedMachine(Quaternion rotation, ResetObjectType setType)
    {
        KrMachineCoupling towed = ConnectedPassiveCoupling!;
        if (!towed.ConnectedCoupling || towed.machine.MainTransform is not { } towedBody) return;
        Vector3 hitch = towed.ConnectedCoupling.Transform.Position, fromHitch = -towedBody.ToLocalPoint(towed.Transform.Position);
        towed.machine.SetObject(hitch + Vector3.Transform(fromHitch, rotation), rotation,
            SetObjectParams.ResetStore | SetObjectParams.IgnoreCenterOffset, setType);
    }

    public void StoreMachineComponentOffsets(bool initialOffsets) => TellParts(part => part.CalculateComponentOffsets(initialOffsets));

    public void RestoreMachineComponentOffsets(bool initialOffsets) => TellParts(part => part.RestoreComponentOffsets(initialOffsets));

    public void PrepareComponentsForTransport() => TellParts(static part => part.SetToTransportPosition());

    public void OnSetMachine(SetObjectParams setParams, ResetObjectType setType) =>
        TellParts(part => part.OnSetMachine(setParams, setType));

    /// <summary>Takes away earth in which the machine would begin buried. Over what is lower it stands or climbs.</summary>
    public void FlattenDiggingTerrain()
    {
        const float Clearance = 0.4f;
        if (Place.Up.Y < 0.7f) return; // one that lies on its side would cut a trench
        TakeEarthAway(new(Place), TriggerBox.size, Clearance);
    }

    /// <summary>
    /// The same where the machine is about to be set down. Wheels that begin in a heap, however low, would throw it on its side.
    /// </summary>
    /// <param name="rear">Where the rear end of its footprint will be.</param>
    /// <returns>Whether there was any earth.</returns>
    private bool ClearPlace(KrPoint rear, SetObjectParams setParams)
    {
        const float Clearance = 0.05f;
        KrBounds box = GetMachineTriggerBounds(BringsTrailer(setParams), backToTheWall: true);
        Vector3 middle = rear.LocalToWorld(new(box.center.X, 0, box.size.Z / 2));
        return TakeEarthAway(new(middle, rear.rotation), box.size, Clearance);
    }

    /// <param name="clearance">Metres above the place that may stay.</param>
    private static bool TakeEarthAway(KrPoint place, Vector3 size, float clearance)
    {
        const float Texel = KrTerrainManager.SITE_TERRAIN_RESOLUTION;
        bool wasThere = false;
        int columns = (int)MathF.Ceiling(size.X / Texel) + 2, rows = (int)MathF.Ceiling(size.Z / Texel) + 2;
        for (int i = 0; i < columns; i++)
            for (int j = 0; j < rows; j++)
            {
                Vector3 point = place.LocalToWorld(new((i - columns / 2f) * Texel, -0.02f, (j - rows / 2f) * Texel));
                if (!KrTerrainManager.GetStaticTerrainAtWorldPosition(point, out KrTerrain? ground)
                    || ground.GetHeightAtWorldPosition(point) <= point.Y + clearance) continue;
                ground.SetHeightAtWorldPosition(point, point.Y - 0.01f, ground.groundType, ignoreMinHeights: true);
                wasThere = true;
            }
        return wasThere;
    }

    /// <summary>Takes the machine out of the world.</summary>
    public virtual void SelfDestruct()
    {
        KrUIManager.UnregisterMachineCondition(this);
        TellParts(static part => part.OnSelfDestruct());
        Object.Destroy();
    }

    /// <summary>A boom or an arm reaches into the polygon, seen from above.</summary>
    public bool TransformChainIntersection(Vector3[] poly) => Array.Exists(transformChains, chain => chain.PolyIntersection2D(poly));
}
