namespace Kr.VisualFx;

// Leaves and dust that the wind blows past the player.
public partial class KrVisualFxSystem
{
    public KrWorldParticleRig? worldParticleRig;

    private void InitWorldParticles()
    {
        if (worldParticleRig) worldParticleRig.Initialize([.. Object.GetAllInChildren<KrGlobalParticleArea>()]);
    }

    private void UpdateWorldParticles()
    {
        if (worldParticleRig && KrAdministration.GameStarted) worldParticleRig.UpdateAction();
    }

    /// <summary>The map is drawn without leaves and flares.</summary>
    private void OnMapToggle(KrMapToggleArgs args)
    {
        if (worldParticleRig) worldParticleRig.Object.SetActive(!args.open);
        if (QuellumBatch.Instance) QuellumBatch.Instance.ShowFlares(!args.open);
    }
}
