namespace Kr;

public partial class KrCargoManager
{
    /// <summary>What became of a purchase.</summary>
    public struct KrBuyCargoReturnData(int requested)
    {
        public int requested = requested;
        public int bought;

        /// <summary>Nothing was bought, for the reason that <see cref="errorMessage"/> tells.</summary>
        public bool fatalError;
        public string errorMessage = "";

        [Unused] public readonly bool AllCargosBought => requested == bought;

        public void Error(string message)
        {
            bought = 0;
            fatalError = true;
            errorMessage = message;
        }
    }
}
