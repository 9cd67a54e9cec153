using Kr.Localization;
using Kr.Mission;
using Kr.Scene.Terrain;
using Kr.Sound;
using Kr.UI;

namespace Kr.MachineSystem;

// What becomes of the concrete where its grains land. The holder loses only what was really taken.
public partial class KrConcretePouringComponent
{
    /// <summary>Seconds without anything taken after which a form is full where the concrete falls, not only to the brim.</summary>
    private const float FullFor = 1.5f;

    /// <summary>Grains whose concrete is taken for each one that lands. What runs over in a form takes more than the first.</summary>
    private const int GrainsIntoForm = 3, GrainsIntoBucket = 3, GrainsIntoTip = 7;

    private double lastTaken;

    /// <summary>A form has just taken concrete, also where the hose swings beside the place below the boom.</summary>
    public bool IsFillingForm => IsPouring && Clock.Now < lastTaken + FullFor;

    private void OnParticleCollision(SceneObject target, List<Vector3> collisionEvents)
    {
        if (!fillstateProvider.IsAlive() || !target) return;
        if (target.Layer is not ((int)KrLayer.PavingGround or (int)KrLayer.DigableGround)) return;
        if (target.Get<KrConcreteLogicParent>() is { } form) PourInto(form, collisionEvents);
        else if (target.Get<KrConcreteGathererComponent>() is { } bucket) PourInto(bucket, collisionEvents);
        else if (target.GetInParents<KrGravelPlantGatherer>() is { } plant) PourInto(plant, collisionEvents);
    }

    private void PourInto(KrConcreteLogicParent form, List<Vector3> places)
    {
        LastWasGatherer = false;
        float area = form.VertexArea;
        if (area <= 0) return;
        bool isTaken = false;
        foreach (Vector3 place in places)
        {
            if (fillstateProvider!.FillState <= 0) return;
            float most = MathF.Min((float)fillstateProvider.CurrentFillAmount, GrainsIntoForm * particleVolume);
            float added = form.SetHeightDeltaAtPosition(place, particleVolume / area, most / area) * area;
            if (added <= 0) continue;
            TakeFromHolder(added);
            NoteHit(place);
            isTaken = true;
        }
        if (isTaken) lastTaken = Clock.Now;
        else if (Clock.Now > lastTaken + FullFor) refusals.Tell(KrText.concrete_spotFull);
    }

    private void PourInto(KrConcreteGathererComponent bucket, List<Vector3> places)
    {
        LastWasGatherer = true;
        KrMissionManager.Gifts?.Pass(machine, bucket.machine);
        foreach (Vector3 place in places)
        {
            if (fillstateProvider!.FillState <= 0)
            {
                EnablePouring(false);
                continue;
            }
            if (bucket.FillState < 1)
            {
                double before = bucket.CurrentFillAmount;
                bucket.CurrentFillAmount = before + Math.Min(GrainsIntoBucket * particleVolume, fillstateProvider.CurrentFillAmount);
                TakeFromHolder(bucket.CurrentFillAmount - before);
            }
            else if (showExternalFillState)
            {
                KrUIManager.RegisterFillState(bucket, bucket.Transform);
                showExternalFillState = false;
                refusals.Tell(KrText.containerFull);
            }
            NoteHit(place);
        }
    }

    private void PourInto(KrGravelPlantGatherer plant, List<Vector3> places)
    {
        LastWasGatherer = true;
        foreach (Vector3 place in places)
        {
            GroundType material = fillstateProvider!.ContainedMaterial;
            bool isMixed = plant.UnloadMaterial != GroundType.NONE && plant.UnloadMaterial != material;
            if (isMixed || fillstateProvider.FillState <= 0 || material == GroundType.NONE) continue;
            double before = fillstateProvider.CurrentFillAmount;
            TakeFromHolder(GrainsIntoTip * particleVolume);
            plant.AddVolume((float)(before - fillstateProvider.CurrentFillAmount), GroundType.CONCRETE, machine.data.machineID);
            NoteHit(place);
        }
    }

    /// <summary>A drop that is left goes too: no grain would carry it.</summary>
    private void TakeFromHolder(double volume)
    {
        const double Drop = 0.0001;
        double rest = fillstateProvider!.CurrentFillAmount - volume;
        fillstateProvider.CurrentFillAmount = rest < Drop ? 0 : rest;
    }

    private void NoteHit(Vector3 place)
    {
        soundData.soundVelocity = 1;
        soundData.SoundPosition = place;
        if (KrSoundManager.Instance) KrSoundManager.Instance.ReportPlayerAction();
    }
}
