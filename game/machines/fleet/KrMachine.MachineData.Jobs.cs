namespace Kr.MachineSystem;

public abstract partial class KrMachine
{
    // What the model can be used for.
    public partial class MachineData
    {
        /// <summary>A job that the model does already is only ever improved; its working height is lost then.</summary>
        [Unused]
        public void AddMachineCategory(KrMachineCategory category, KrMachineCategoryRank rank)
        {
            int index = functionCategories.FindIndex(job => job.category == category);
            if (index < 0) functionCategories.Add(new FunctionCategory(category, rank, 0));
            else if (functionCategories[index].rank < rank) functionCategories[index] = new FunctionCategory(category, rank, 0);
        }

        /// <summary>A crane pours only out of a bucket, which has to be got and filled. Trucks have a chute or a hose.</summary>
        public bool PoursFromBucket =>
            HasMachineCategory(KrMachineCategory.PourConcrete) && HasMachineCategory(KrMachineCategory.Hook);

        public bool HasMachineCategory(KrMachineCategory category) =>
            category == mainFunction || HasMachineCategory(category, KrMachineCategoryRank.Rank1);

        public bool HasMachineCategory(KrMachineCategory category, KrMachineCategoryRank rank)
        {
            foreach (FunctionCategory job in functionCategories) // asked in each frame, where a lambda would leave garbage
                if (job.category == category && job.rank >= rank) return true;
            return false;
        }

        [Unused]
        public bool HasMachineCategory(KrMachineCategory category, KrMachineCategoryRank rank, float workingHeight) =>
            HasFunctionCategory(new FunctionCategory(category, rank, workingHeight));

        public bool HasFunctionCategory(FunctionCategory functionCategory) => functionCategories.Exists(functionCategory.CanBeDoneWith);

        /// <summary>Rank 1 also for what the model cannot do.</summary>
        public KrMachineCategoryRank GetRankForCategory(KrMachineCategory category)
        {
            int index = functionCategories.FindIndex(job => job.category == category);
            return index < 0 ? KrMachineCategoryRank.Rank1 : functionCategories[index].rank;
        }
    }
}
