using Kr.Persistence;

namespace Kr.Core;

// Skills have no manager of their own.
public sealed partial class KrBalancingManager : IKrLoadingPart
{
    /// <summary>Before any machine is made, since its capacity depends on them.</summary>
    void IKrLoadingPart.OnSceneStands()
    {
        KrSkillSystem.Restore();
        KrProfileManager.ActiveProfile.Data.PriceExtensions();
    }

    void IKrLoadingPart.OnBegin()
    {
        if (!KrAdministration.IsOnTestTrack) KrSkillSystem.RegisterNotification();
    }
}
