namespace Kr;

public partial class KrAdministration
{
    /// <summary>Brings companies that were given a code. Made when it is first needed.</summary>
    public static KrRemoteProfileLoader profilerLoader
    {
        get => field ? field! : new SceneObject(nameof(KrRemoteProfileLoader)) { KeepAcrossScenes = true }
            .Add<KrRemoteProfileLoader>(static loader => loader.initOrder = KrBehaviour.InitOrder.Awake);
        internal set;
    }
}
