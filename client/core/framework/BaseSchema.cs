namespace Talcor.Core.Schema;

/// <summary>The names that every record's id and time of creation have.</summary>
public static class BaseSchema
{
    public const string Id = "id", CreatedTimeStamp = "cts";
}
