/*
 * Holds constants only; nothing here runs. The compiler copies a const into the code that uses it,
 * so after a change each assembly that uses it must be built again. Some values are merely shown
 * to the player, while others have to match something elsewhere: a tag inside a text, the name of
 * a picture or bundle, or a key already stored on the device. Those cannot be changed here alone.
 */
namespace Brindlecove;

/// <summary>Texts, names of pictures and keys that many features share.</summary>
public static class StringConstants
{
    /// <summary>Replaced in texts by what they stand for.</summary>
    public static class StringTags
    {
        /// <summary>
        /// The braces hold a name and not an index, so string.Format throws on a text that still
        /// has such a tag in it.
        /// </summary>
        public const string ProductName = "{productName}", Support = "{support}";
    }

    /// <summary>Replaced in texts by the picture of the resource.</summary>
    public static class Resources
    {
        /// <summary>
        /// No mark is contained in another: "(gc)" holds neither "(g)" nor "(c)". The order in
        /// which they are replaced therefore does not matter.
        /// </summary>
        public const string Oil = "(o)", GachaCredits = "(gc)", Cash = "(c)", Gems = "(g)";
    }

    /// <summary>Pictures of coloured buttons.</summary>
    public static class MenuOptions
    {
        /// <summary>
        /// ZIVLoader writes "greymenuoption" and "greenmenuoption" out as literals, so a renamed
        /// picture has to be changed there as well.
        /// </summary>
        public const string
            GrayMenuOption = "greymenuoption",
            PurpleMenuOption = "purplemenuoption",
            OrangeMenuOption = "orangemenuoption",
            GreenMenuOption = "greenmenuoption",
            RedMenuOption = "redmenuoption";
    }

    public static class OptionText
    {
        public const string YES = "Yes", NO = "No", CANCEL = "Cancel", SPEED_UP = "Speed Up", Ok = "Ok";
    }

    public static class Permissions
    {
        public const string PERMISSIONS_REQUIRED = "PERMISSIONS REQUIRED", PERMISSIONS = "PERMISSIONS", SETTINGS = "SETTINGS";
    }

    public static class ClanActionsOptions
    {
        /// <summary>
        /// The {0} is filled by position: with the name Ann, BOOT_MEMBER_MESSAGE reads "Are you
        /// sure you would like to boot Ann?".
        /// </summary>
        public const string
            BOOT = "Boot",
            TRANSFER = "Transfer",
            LEAVE = "Leave",
            BOOT_MEMBER_HEADER = "Boot Member?",
            BOOT_MEMBER_MESSAGE = "Are you sure you would like to boot {0}?",
            TRANSFER_LEADERSHIP_HEADER = "Transfer Leadership?",
            TRANSFER_LEADERSHIP_MESSAGE = "Are you sure you would like to transfer leadership to {0}?",
            LEAVE_MESSAGE = "Are you sure you would like to leave this squad?",
            LEAVE_HEADER = "Leave?",
            DELETE_MESSAGE = "Are you sure you would like to delete this squad?",
            DELETE_HEADER = "Delete?",
            DELETE = "Delete",
            TRANSFER_OWNERSHIP = "You must transfer ownership before leaving this squad.",
            SAVE = "Save",
            SAVE_HEADER = "Save?",
            SAVE_MESSAGE = "You have some unsaved changes. Would you like to save them?",
            BACK = "Back";
    }

    public static class TopBarColor
    {
        public const string Purple = "purple";
    }

    /// <summary>Bundles of pictures.</summary>
    public static class Bundles
    {
        public const string
            VALUE_BUNDLE = "dollarvalue",
            ITEMS_BUNDLE = "itemicons",
            BG_BUNDLE = "gacharevealbg",
            RESEARCH_TREE_ICONS = "researchtreeicons",
            DECORATIONS = "decorations";
    }

    /// <summary>Keys of what the device remembers.</summary>
    public static class StoredSettingKeys
    {
        /// <summary>
        /// ZIVLoader stores the advertising id under AD_IDENTIFIER and reads it back for each
        /// startup request. With another value here, an id stored under the old key would no longer
        /// be found.
        /// </summary>
        public const string
            FIRST_ENHANCE_COMPLETE = "firstenhancecomplete",
            AD_IDENTIFIER = "idfa_key",
            ATTR_MODULE = "attr_module",
            ATTR_NETWORK = "attr_network",
            ATTR_CAMPAIGN = "attr_campaign",
            ATTR_CAMPAIGN_ID = "attr_campaignId",
            PVE_CAMPAIGN = "pve_campaign";
    }
}

public static class Messeges
{
    public const string UPGRADE_STORAGE = "You reached your capacity increase the capacity by upgrading storage";
}
